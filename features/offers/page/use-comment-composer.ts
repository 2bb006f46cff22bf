import {useState} from 'react'
import {postAbilityComment} from '@/api/ability-comments'
import {changed} from '@/api/changed'
import {toApiError} from '@/api/error'
import type {AbilityComment, NewAbilityComment} from '@/api/schema/ability-comment'
import {failureText} from '@/api/failure-text'
import {newId} from '@/api/schema/new-id'
import {useAction} from '@/shell/use-action'

type Draft = {target?: AbilityComment; rating?: number}

const isUnanswered = (error: unknown) => (toApiError(error).status ?? 500) >= 500

export type CommentComposer = ReturnType<typeof useCommentComposer>

/**
 * What somebody is about to comment on. The words stay in the sheet, so that typing draws nothing else anew.
 *
 * A comment whose sending ended without a clear answer may have arrived: it is held as it was sent, so that sending
 * it again can't make a second one.
 */
export function useCommentComposer(abilityId: string) {
  const [isOpen, setIsOpen] = useState(false)
  const [draft, setDraft] = useState<Draft>({})
  const [held, setHeld] = useState<NewAbilityComment>()
  const [failure, setFailure] = useState<string>()
  const [answeredIds, setAnsweredIds] = useState<string[]>([])
  const {target, rating} = draft

  const {busy, run} = useAction(
    (error) => {
      if (!isUnanswered(error)) setHeld(undefined)
      setFailure(failureText(error))
    },
    async (content: string, clear: () => void) => {
      const comment = held ?? {
        content,
        ...(target ? {replyToId: target.id} : {rating}),
        requestKey: newId('comment'),
      }
      setHeld(comment)
      setFailure(undefined)
      await postAbilityComment(abilityId, comment)
      clear()
      end()
      if (target) setAnsweredIds([...answeredIds, target.id])
      void changed('abilityComment')
    },
  )

  function end() {
    setHeld(undefined)
    setFailure(undefined)
    setDraft({})
    setIsOpen(false)
  }

  return {
    isOpen,
    /** The comments that were answered here, whose threads then stand open. */
    answeredIds,
    ...draft,
    held: held !== undefined,
    locked: busy || held !== undefined,
    busy,
    failure,
    change: (changes: Partial<Draft>) => setDraft({...draft, ...changes}),
    /** What is held comes up again, whatever was to be written. */
    open(newTarget?: AbilityComment) {
      if (!held) {
        setDraft({target: newTarget})
        setFailure(undefined)
      }
      setIsOpen(true)
    },
    close() {
      if (!busy) setIsOpen(false)
    },
    send: run,
    /** It may have arrived all the same: the list tells. */
    discard() {
      end()
      void changed('abilityComment')
    },
  }
}

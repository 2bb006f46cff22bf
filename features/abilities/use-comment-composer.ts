import {useState} from 'react'
import {postAbilityComment} from '@/api/ability-comments'
import {changed} from '@/api/changed'
import {toApiError} from '@/api/error'
import type {AbilityComment, NewAbilityComment} from '@/api/schema/ability-comment'
import {failureText} from '@/api/failure-text'
import {useAction} from '@/shell/use-action'

type Draft = {text: string; target?: AbilityComment; rating?: number}

const isUnanswered = (error: unknown) => (toApiError(error).status ?? 500) >= 500

export type CommentComposer = ReturnType<typeof useCommentComposer>

/**
 * The comment that somebody is writing. One whose sending ended without a clear answer may have arrived: it is held
 * as it was sent, so that sending it again can't make a second one.
 */
export function useCommentComposer(abilityId: string) {
  const [isOpen, setIsOpen] = useState(false)
  const [draft, setDraft] = useState<Draft>({text: ''})
  const [held, setHeld] = useState<NewAbilityComment>()
  const [failure, setFailure] = useState<string>()
  const [answeredIds, setAnsweredIds] = useState<string[]>([])
  const {text, target, rating} = draft
  const content = text.trim()

  const {busy, run} = useAction(
    (error) => {
      if (!isUnanswered(error)) setHeld(undefined)
      setFailure(failureText(error))
    },
    async () => {
      const comment = held ?? {
        content,
        ...(target ? {replyToId: target.id} : {rating}),
        requestKey: `comment-${Date.now()}-${Math.random().toString(36).slice(2)}`,
      }
      setHeld(comment)
      setFailure(undefined)
      await postAbilityComment(abilityId, comment)
      end()
      if (target) setAnsweredIds([...answeredIds, target.id])
      void changed('abilityComment')
    },
  )

  function end() {
    setHeld(undefined)
    setFailure(undefined)
    setDraft({text: ''})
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
    canSend: !!content && (target !== undefined || rating !== undefined),
    change: (changes: Partial<Draft>) => setDraft({...draft, ...changes}),
    /** What is held comes up again, whatever was to be written. */
    open(newTarget?: AbilityComment) {
      if (!held) {
        setDraft({text, target: newTarget})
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

import {useState} from 'react'
import {postAbilityComment} from '@/api/ability-comments'
import {changed, refresh} from '@/api/queries/changed'
import type {AbilityComment} from '@/api/schema/ability-comment'
import {discardHeld, sendOnce, useHeld} from '@/api/send-once'
import {mayHaveArrived} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {useAction} from '@/shell/controls/use-action'

type Draft = {target?: AbilityComment; rating?: number}
type Words = Draft & {content: string}

export type CommentComposer = ReturnType<typeof useCommentComposer>

/** What somebody is about to comment on. The words stay in the sheet, so that typing draws nothing else anew. */
export function useCommentComposer(abilityId: string) {
  const name = `comment ${abilityId}`
  // It may have arrived, so it goes out again exactly as it was.
  const held = useHeld<Words>(name)
  const [isOpen, setIsOpen] = useState(false)
  const [draft, setDraft] = useState<Draft>({})
  const [failure, setFailure] = useState<string>()
  const [answeredIds, setAnsweredIds] = useState<string[]>([])
  const {target, rating} = held ?? draft

  const {busy, run} = useAction(
    (error) => setFailure(failureText(error)),
    async (content: string, write: (text: string) => void) => {
      const words = held ?? {content, target, rating}
      setFailure(undefined)
      // From here on the held words show, on each page with these comments, until they have arrived or are refused.
      setDraft({})
      write('')
      try {
        await sendOnce(name, words, ({content, target, rating}, requestKey) =>
          postAbilityComment(abilityId, {
            content,
            ...(target ? {replyToId: target.id} : {rating}),
            requestKey,
          }),
        )
      } catch (error) {
        if (!mayHaveArrived(error)) {
          // The offer may have been withdrawn, or the comment that this answers deleted.
          void refresh(['ability'])
          void changed('abilityComment')
          setDraft(words)
          write(words.content)
        }
        throw error
      }
      setIsOpen(false)
      if (target) setAnsweredIds([...answeredIds, target.id])
      void changed('abilityComment')
    },
  )

  return {
    isOpen,
    /** The comments that were answered here, whose threads then stand open. */
    answeredIds,
    target,
    rating,
    held: held?.content,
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
      discardHeld(name)
      setFailure(undefined)
      setIsOpen(false)
      void changed('abilityComment')
    },
  }
}

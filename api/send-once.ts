import {hashKey} from '@tanstack/react-query'
import {useEffect} from 'react'
import {z} from 'zod'
import {create} from 'zustand'
import {newId} from '@/api/schema/values/new-id'
import {DAY_MS} from '@/api/schema/values/times'
import {ApiError, mayHaveArrived} from '@/api/wire/error'
import {documentFile} from '@/platform/storage/files'
import {readKept, writeKept} from '@/platform/storage/kept'
import {onAccountChange, useAuth} from './session'

const heldSchema = z.object({content: z.unknown(), key: z.string(), at: z.number()})
type Held = z.infer<typeof heldSchema>

/** What was sent and has no clear answer yet, by its name. It outlives the page that sent it, and the app. */
const useHeldContent = create<Partial<Record<string, Held>>>(() => ({}))
let owner: string | undefined
onAccountChange(() => {
  owner = undefined
  useHeldContent.setState({}, true)
})

const fileOf = (userId: string) => documentFile(`${userId}/unanswered.json`)

/** The app may have been closed while somebody waited. After a day the server knows no key any more. */
function recall() {
  const userId = useAuth.getState().user?.id
  if (!userId || userId === owner) return
  owner = userId
  const kept = Object.entries(readKept(fileOf(userId), z.record(z.string(), heldSchema).parse) ?? {})
  useHeldContent.setState(Object.fromEntries(kept.filter(([, {at}]) => at > Date.now() - DAY_MS)))
}

function hold(name: string, held?: Held) {
  recall()
  useHeldContent.setState({[name]: held})
  if (owner) writeKept(fileOf(owner), useHeldContent.getState())
}

function heldAs(name: string) {
  recall()
  return useHeldContent.getState()[name]
}

/** Whether such a thing was sent before and has no clear answer yet. */
export const isHeld = (name: string) => heldAs(name) !== undefined

/** Gives up what is held. It may have arrived all the same. */
export const discardHeld = (name: string) => void (isHeld(name) && hold(name))

/** What is on its way or may have arrived: show it, and let it be sent again as it is or given up. */
export function useHeld<Content>(name: string) {
  useEffect(recall, [])
  return useHeldContent((held) => held[name]?.content) as Content | undefined
}

/**
 * Creates one thing, however often its button is pressed and whatever answer gets lost. Call it within `useAction`,
 * under a name for what is intended: `sendOnce(`team ${villageId}`, draft, (draft, key) => createTeam(draft, key))`.
 * As long as no clear answer has come, `useHeld(name)` has the content, for the same call again or `discardHeld`.
 * Whoever learns in another way that it was made, as from `orFound` around this, calls `discardHeld`: else the same
 * content, meant anew, would only get the old answer.
 */
export async function sendOnce<Content, Made>(
  name: string,
  content: Content,
  send: (content: Content, key: string) => Promise<Made>,
  /** Looks for what was made, where the server doesn't answer the same key with the same thing. */
  find?: (content: Content) => Promise<Made | undefined>,
): Promise<Made> {
  const before = heldAs(name)
  const isSame = before !== undefined && hashKey([before.content]) === hashKey([content])
  const made = before && (await find?.(before.content as Content))
  if (made !== undefined) {
    discardHeld(name)
    if (isSame) return made
    throw new ApiError('上次提交的已经成功，这次的修改没有提交。', 'unknown', 409)
  }
  const key = isSame ? before.key : newId(name.split(' ')[0] ?? name)
  hold(name, {content, key, at: Date.now()})
  // Not when it was given up meanwhile, or somebody else has signed in.
  const isWaiting = () => useHeldContent.getState()[name]?.key === key
  const settle = () => isWaiting() && discardHeld(name)

  try {
    const made = await send(content, key)
    settle()
    return made
  } catch (error) {
    if (!mayHaveArrived(error)) settle()
    if (!isWaiting()) throw error
    const made = await find?.(content).catch(() => undefined)
    if (made === undefined) throw error
    settle()
    return made
  }
}

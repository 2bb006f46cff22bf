import {hashKey} from '@tanstack/react-query'
import {create} from 'zustand'
import {ApiError, mayHaveArrived} from './error'
import {newId} from './schema/new-id'
import {onAccountChange} from './session'

type Held = {content: unknown; key: string}

/** What was sent and has no clear answer yet, by its name. It outlives the page that sent it. */
const useHeldContent = create<Partial<Record<string, Held>>>(() => ({}))
onAccountChange(() => useHeldContent.setState({}, true))

/** Gives up what is held. It may have arrived all the same. */
export const discardHeld = (name: string) => useHeldContent.setState({[name]: undefined})

/** Whether such a thing was sent before and has no clear answer yet. */
export const isHeld = (name: string) => useHeldContent.getState()[name] !== undefined

/** What is on its way or may have arrived: show it, and let it be sent again as it is or given up. */
export const useHeld = <Content>(name: string) =>
  useHeldContent((held) => held[name]?.content) as Content | undefined

/**
 * Creates one thing, however often its button is pressed and whatever answer gets lost. Call it within `useAction`,
 * under a name for what is intended: `sendOnce(`team ${villageId}`, draft, (draft, key) => createTeam(draft, key))`.
 * As long as no clear answer has come, `useHeld(name)` has the content, for the same call again or `discardHeld`.
 */
export async function sendOnce<Content, Made>(
  name: string,
  content: Content,
  send: (content: Content, key: string) => Promise<Made>,
  /** Looks for what was made, where the server doesn't answer the same key with the same thing. */
  find?: (content: Content) => Promise<Made | undefined>,
): Promise<Made> {
  const before = useHeldContent.getState()[name]
  const isSame = before !== undefined && hashKey([before.content]) === hashKey([content])
  const made = before && (await find?.(before.content as Content))
  if (made !== undefined) {
    discardHeld(name)
    if (isSame) return made
    throw new ApiError('上次提交的已经成功，这次的修改没有提交。', 'unknown', 409)
  }
  const key = isSame ? before.key : newId(name.split(' ')[0] ?? name)
  useHeldContent.setState({[name]: {content, key}})
  // Not when it was given up meanwhile, or somebody else has signed in.
  const isWaiting = () => useHeldContent.getState()[name]?.key === key
  const settle = () => isWaiting() && discardHeld(name)

  async function attempt() {
    try {
      const made = await send(content, key)
      settle()
      return made
    } catch (error) {
      if (!mayHaveArrived(error)) settle()
      throw error
    }
  }

  try {
    return await attempt()
  } catch (error) {
    if (!isWaiting()) throw error
    // The same key fetches the answer that was lost.
    if (!find) return attempt()
    const made = await find(content).catch(() => undefined)
    if (made === undefined) throw error
    settle()
    return made
  }
}

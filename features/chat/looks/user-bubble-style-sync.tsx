/*
 * Refreshes the stored bubble styles at sign-in, on return to the foreground and when the people
 * in the conversations change, and applies updates that arrive as events. It draws nothing, and
 * does nothing without remote messaging.
 */
import {useEffect} from 'react'
import {AppState} from 'react-native'
import {hasRemoteMessaging} from '@/api/messages'
import {subscribeToMessages} from '@/api/realtime'
import {useAuth} from '@/api/session'
import {useMessages} from '@/features/messages/store/messages-store'
import {useBubbleStyles} from './bubble-styles-store'

const tellUnread = (error: unknown) => console.warn('[bubbles] not refreshed', error)

/** Keeps everybody's bubbles in the colours that they chose. The root mounts it once. */
export function UserBubbleStyleSync() {
  const userId = useAuth(({user}) => user?.id)
  useEffect(() => {
    if (!userId || !hasRemoteMessaging()) return
    // Taken once per signed-in user. When the store has moved to another generation, refresh stops
    // here, so a late callback can't load styles for the wrong session.
    const {generation} = useBubbleStyles.getState()

    function refresh() {
      const styles = useBubbleStyles.getState()
      if (!userId || styles.generation !== generation) return
      styles.refresh([userId, ...Object.keys(styles.byUser)]).catch(tellUnread)
    }

    const unsubscribe = subscribeToMessages((event) => {
      if (event.type === 'user.bubble-style.updated')
        useBubbleStyles.getState().apply([event.style], generation)
    }, refresh)
    const foreground = AppState.addEventListener('change', (state) => {
      if (state === 'active') refresh()
    })
    refresh()
    return () => {
      unsubscribe()
      foreground.remove()
    }
  }, [userId])

  // A chat then opens in its colours.
  const people = useMessages(({conversations}) => conversations.map(({personId = ''}) => personId).join())
  // The ids are joined into one string because strings compare by value: a new conversations array
  // with the same people in the same order doesn't ask again.
  useEffect(() => {
    if (people && hasRemoteMessaging())
      useBubbleStyles.getState().refresh(people.split(','), true).catch(tellUnread)
  }, [people])
  return null
}

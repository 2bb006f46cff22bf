/*
 * Shows how far a message has got: a quiet note while it is still being sent, and a button to
 * press once it has failed. The note holds itself back with a timer, while the button keeps no
 * state and leaves the retry to its caller.
 */
import {useEffect, useState} from 'react'
import {Pressable, StyleSheet, Text} from 'react-native'
import {readTime} from '@/api/schema/values/times'
import {serverNow} from '@/api/wire/server-clock'
import {useWallpaperPlate} from '@/features/chat/looks/chat-background'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'

/** On a good line nobody needs to hear of it. */
const SILENT_MS = 2000

/** Stands beside a message that takes its time, so that nothing moves when it comes and goes. */
export function StillSending({since}: {since: string}) {
  const {colors} = useAppTheme()
  const plate = useWallpaperPlate()
  const [isSlow, setSlow] = useState(false)
  // The wait runs from `since`, not from mounting. A row mounted 500 ms after it waits another
  // 1500 ms, and one mounted 5 seconds after it gets 0 and shows at once. The cleanup stops a
  // timer from firing for a row that has gone.
  useEffect(() => {
    const left = readTime(since) + SILENT_MS - serverNow()
    const timer = setTimeout(() => setSlow(true), left > 0 ? left : 0)
    return () => clearTimeout(timer)
  }, [since])
  if (!isSlow) return null
  return <Text style={[type(12), styles.sending, {color: colors.secondaryText}, plate]}>发送中</Text>
}

export function SendAgain({onPress}: {onPress?: () => void}) {
  const {colors} = useAppTheme()
  const plate = useWallpaperPlate()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLiveRegion="polite"
      hitSlop={8}
      onPress={onPress}
      style={({pressed}) => [styles.failed, pressed && underFinger]}
    >
      <Text style={[type(13, '500'), {color: colors.destructiveText}, plate]}>发送失败，点这里重发</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  sending: {marginBottom: 12},
  failed: {minHeight: 32, justifyContent: 'center', marginBottom: 6},
})

/*
 * Writes the room's title over the picture, with the host's avatar and a status line below it. The
 * caller places the block through `style` and can measure it through `onLayout`.
 */
import {type StyleProp, StyleSheet, Text, View, type ViewProps, type ViewStyle} from 'react-native'
import type {LiveSession} from '@/api/schema/live'
import {formatDuration} from '@/api/schema/values/duration-text'
import {textShadow} from '@/shell/looks/text-shadow'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {type} from '@/shell/theme'

type TitleBlockProps = Pick<ViewProps, 'onLayout'> & {
  session: LiveSession
  awaySeconds?: number
  isSmall?: boolean
  style?: StyleProp<ViewStyle>
}

/** What is shown, by whom, and whether they are there. */
export function TitleBlock({session, awaySeconds, isSmall = false, style, onLayout}: TitleBlockProps) {
  // An absence of 0 seconds already counts as away; only undefined means that the host is there.
  const status = awaySeconds === undefined ? '正在直播' : `暂离中 · ${formatDuration(awaySeconds)}`
  return (
    <View onLayout={onLayout} style={[styles.block, style]}>
      <Text numberOfLines={2} style={[type(isSmall ? 13 : 17, '700'), styles.text]}>
        {session.title}
      </Text>
      <View style={styles.host}>
        <UserAvatar uri={session.hostAvatarUrl} label={session.hostName} size={isSmall ? 24 : 34} />
        <Text numberOfLines={1} style={[type(isSmall ? 12 : 14, '500'), styles.text, styles.status]}>
          {status}
        </Text>
      </View>
    </View>
  )
}

/**
 * Touches pass through the block to what lies beneath. Digits of equal width keep the running
 * clock from jittering, and a status too long for its row shrinks to one line beside the avatar.
 */
const styles = StyleSheet.create({
  block: {gap: 6, pointerEvents: 'none'},
  host: {flexDirection: 'row', alignItems: 'center', gap: 8},
  status: {flexShrink: 1, fontVariant: ['tabular-nums']},
  text: {
    color: '#FFFFFF',
    ...textShadow('rgba(0, 0, 0, 0.6)', 4, 1),
  },
})

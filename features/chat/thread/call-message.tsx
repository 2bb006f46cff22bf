/*
 * Shows a call in the chat as an icon with its kind and outcome, and starts a call of the same
 * kind when pressed.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import Svg, {Path, Rect} from 'react-native-svg'
import type {ChatMessage} from '@/api/schema/message'
import {SymbolView} from '@/shell/icons/symbol-view'
import {type, useAppTheme} from '@/shell/theme'
import {MENU_DELAY_MS} from '@/features/chat/looks/message-bubble-context'

/**
 * A status that is missing or not listed here reads as '通话中'.
 */
const outcomes: Record<string, string> = {
  connected: '已接通',
  missed: '未接通',
  rejected: '已拒绝',
  cancelled: '已取消',
  ended: '已结束',
}

type CallMessageProps = {
  message: ChatMessage
  /**
   * Without this handler a press does nothing, while a long press still works.
   */
  onPress?: (type: 'voice' | 'video') => void
  onLongPress: () => void
}

/** What became of a call. Pressing it calls again. */
export function CallMessage({message, onPress, onLongPress}: CallMessageProps) {
  const {isDark} = useAppTheme()
  const color = isDark ? '#FFFFFF' : '#000000'
  // Anything but 'video' counts as a voice call, also a message with no `callType`.
  const isVideo = message.callType === 'video'
  // A video call with status 'missed' reads '视频通话未接通'. The accessibility label starts with the
  // same words.
  const words = `${isVideo ? '视频' : '语音'}通话${outcomes[message.callStatus ?? ''] ?? '通话中'}`
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${words}，点击重新发起通话`}
      delayLongPress={MENU_DELAY_MS}
      onPress={() => onPress?.(isVideo ? 'video' : 'voice')}
      onLongPress={onLongPress}
      style={styles.call}
    >
      <View style={styles.icon}>
        {isVideo ? (
          <VideoCallNoticeIcon color={color} />
        ) : (
          <SymbolView name="phone.fill" size={18} tintColor={color} />
        )}
      </View>
      <Text style={[type(13, '500'), {color}]}>{words}</Text>
    </Pressable>
  )
}

/**
 * Drawn in a box of 24 units and shown at 21, so that each unit is 0.875 wide. The colour comes
 * from the caller and follows the theme with the text.
 */
const VideoCallNoticeIcon = ({color}: {color: string}) => (
  <Svg width={21} height={21} viewBox="0 0 24 24" aria-hidden>
    <Rect x={2} y={5} width={13.5} height={14} rx={3.5} fill={color} />
    <Path d="M17 9.1 L20.6 6.7 Q22 5.8 22 7.5 V16.5 Q22 18.2 20.6 17.3 L17 14.9 Z" fill={color} />
  </Svg>
)

const styles = StyleSheet.create({
  call: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 40,
    paddingLeft: 12,
    paddingRight: 16,
  },
  icon: {width: 22, height: 22, alignItems: 'center', justifyContent: 'center'},
})

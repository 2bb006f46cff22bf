/*
 * Draws the messages in the order given, each with its sender's circle beside a name, a time and a
 * bubble. It holds no state: the screen around it owns the list and scrolls to its end.
 */
import {StyleSheet, Text, View} from 'react-native'
import {radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import type {WorkspaceMessage} from './samples'
import {SenderCircle} from './workspace-parts'

export function WorkspaceChat({messages}: {messages: WorkspaceMessage[]}) {
  const {colors, isDark} = useAppTheme()
  const {contract: green} = semanticColors
  return (
    <>
      {messages.map((message) => {
        // The whole message is kept as well, since SenderCircle reads the name and the colour from
        // it.
        const {id, sender, text, time, isMine} = message
        return (
          <View key={id} style={[styles.row, isMine && styles.mirrored]}>
            <SenderCircle message={message} size={40} />
            <View style={[styles.said, isMine && styles.atRight]}>
              <Text style={[type(13), {color: colors.secondaryText}]}>
                {sender} · {time}
              </Text>
              <Text
                selectable
                style={[
                  type(16),
                  styles.bubble,
                  {color: colors.text, backgroundColor: colors.surface, borderColor: colors.separator},
                  isMine && {
                    backgroundColor: isDark ? green.darkSoft : green.lightSoft,
                    borderColor: 'transparent',
                  },
                ]}
              >
                {text}
              </Text>
            </View>
          </View>
        )
      })}
      <Text style={[type(13), styles.hint, {color: colors.tertiaryText}]}>群聊消息仅团队成员可见</Text>
    </>
  )
}

/**
 * Own messages need both changes: the reversed row puts the circle at the right, and atRight lines
 * up the name and the bubble with it. The width of 78% makes long text wrap before it fills the
 * row. Hiding the overflow lets the rounded corners clip the background of a Text on iOS.
 */
const styles = StyleSheet.create({
  row: {flexDirection: 'row', gap: 10},
  mirrored: {flexDirection: 'row-reverse'},
  said: {maxWidth: '78%', gap: 4, alignItems: 'flex-start'},
  atRight: {alignItems: 'flex-end'},
  bubble: {
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radii.card,
    overflow: 'hidden',
  },
  hint: {textAlign: 'center'},
})

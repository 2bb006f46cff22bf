/*
 * Draws the tappable row that offers an AI review of a job. The wording follows the kind of job,
 * while what a press does is left to the caller through `onPress`.
 */
import {Pressable, StyleSheet, Text} from 'react-native'
import {ChatBubbleIcon} from '@/shell/icons/chat-bubble-icon'
import {ChevronRight} from '@/shell/icons/glyphs'
import {useAppTheme} from '@/shell/theme'
import type {JobKind} from '@/api/queries/jobs'

export function AiEntry({kind, onPress}: {kind: JobKind; onPress: () => void}) {
  const {colors} = useAppTheme()
  // A kind other than 'contract' gets the task wording, which asks about price and risk. The row
  // shows this string and its screen reader label begins with it, so the two stay in step when the
  // text changes.
  const text = kind === 'contract' ? '这份合约有没有坑？让 AI 帮我看' : '这单价格与风险如何？让 AI 帮我看'
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${text}，免费点按查看`}
      onPress={onPress}
      style={({pressed}) => [
        styles.row,
        {backgroundColor: colors.elevated, borderColor: colors.separator},
        pressed && styles.pressed,
      ]}
    >
      <ChatBubbleIcon size={15} color={colors.text} />
      <Text style={[styles.text, {color: colors.text}]}>{text}</Text>
      <ChevronRight size={18} color={colors.tertiaryText} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 54,
    borderRadius: 16,
    borderWidth: StyleSheet.hairlineWidth,
    paddingHorizontal: 16,
    paddingVertical: 12,
  },
  pressed: {opacity: 0.6},
  text: {flex: 1, fontSize: 16, lineHeight: 23, fontWeight: '600'},
})

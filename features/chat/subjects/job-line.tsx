/*
 * Shows one tappable line with the state of a job, and gives the list under it the height to keep
 * free. The text comes from the stopped words if there are any, otherwise from whose turn it is.
 * JobLine holds no state and leaves it to onPress what opens.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {StatusPill} from '@/shell/looks/status-pill'
import {LARGE_TYPE, useLargeType} from '@/shell/looks/use-large-type'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {canAdvance, type JobConversation, jobProgress, nextAction} from './work-steps'

/** What the list beneath it has to leave free. Large letters need a second line. */
export const jobLineHeight = (fontScale: number) =>
  Math.ceil(fontScale < LARGE_TYPE ? 22 + 22 * fontScale : 30 + 44 * fontScale)

/** Where a job stands, always in sight above its chat. It leads to everything else about it. */
export function JobLine({conversation, onPress}: {conversation: JobConversation; onPress: () => void}) {
  const {colors} = useAppTheme()
  const {status} = conversation
  // Stopped words win over the turn, so a stopped job never names a next step.
  const {stopped} = jobProgress(conversation)
  const isLarge = useLargeType()
  // The turn sets the weight and color of the text as well as its words, so a line that waits for
  // this person stands out.
  const isOwnTurn = canAdvance(conversation)
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({pressed}) => [
        styles.line,
        isLarge && styles.high,
        {backgroundColor: colors.surface, borderColor: colors.separator},
        pressed && underFinger,
      ]}
    >
      {!!status && !isLarge && <StatusPill label={status} />}
      <Text
        numberOfLines={isLarge ? 2 : 1}
        style={[
          type(15, isOwnTurn ? '600' : '400'),
          styles.next,
          {color: isOwnTurn ? colors.text : colors.secondaryText},
        ]}
      >
        {stopped ?? (isOwnTurn ? `下一步：${nextAction(conversation)}` : '等待对方操作')}
      </Text>
      <View style={styles.open}>
        <Text style={[type(15, '600'), {color: colors.tint}]}>进度</Text>
        <SymbolView name="chevron.down" size={14} tintColor={colors.tint} />
      </View>
    </Pressable>
  )
}

/**
 * The minHeight and jobLineHeight have to change together. Below LARGE_TYPE a font scale of 1
 * gives 22 + 22 = 44, which is the minHeight here. The high style adds padding for the two lines
 * of large letters, where the pill is left out.
 */
const styles = StyleSheet.create({
  line: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    borderRadius: radii.round,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: '0 2px 8px rgba(17,24,39,0.08)',
  },
  high: {paddingVertical: 4, borderRadius: radii.card},
  next: {flex: 1},
  open: {flexDirection: 'row', alignItems: 'center', gap: 4},
})

/*
 * Draws a single card that sums up the interactions as one count and one time, and opens them when
 * pressed. It holds no state: the counts and the time come in as props, and the theme and the text
 * size decide the rest. The frame and the pressed look are borrowed from the conversation cards,
 * so a change there shows here as well.
 */
import {useId} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {useLargeType} from '@/shell/looks/use-large-type'
import {radii, type, useAppTheme} from '@/shell/theme'
import {cardPressed, CardShell} from './message-list-card'

type InteractionPreviewCardProps = {
  newCount: number
  /**
   * Shown only while `newCount` is 0; the two counts are never added up or shown together.
   */
  remainingCount: number
  /** Of the latest one. */
  time: string
  onOpen: () => void
}

/** Stands for all replies, likes and follows. */
export function InteractionPreviewCard({
  newCount,
  remainingCount,
  time,
  onOpen,
}: InteractionPreviewCardProps) {
  const {colors, isDark} = useAppTheme()
  // With large type the name line may wrap, the preview loses its one-line limit, and the words
  // beside the pill are left out to give it the room.
  const isLarge = useLargeType()
  const isNew = newCount > 0
  const accent = isDark
    ? {color: '#F2A0A9', backgroundColor: '#3A1D21'}
    : {color: '#B83A48', backgroundColor: '#FCEAEC'}
  const quiet = {color: colors.secondaryText, backgroundColor: colors.primaryButtonSoft}
  const pill = isNew ? accent : quiet
  // With 3 new and 10 remaining the pill reads "3 条新互动" in the accent colours; with 0 new and 10
  // remaining it reads "10 条互动" in the quiet ones. The accessibility hint repeats the same figure.
  const figure = isNew ? `${newCount} 条新互动` : `${remainingCount} 条互动`
  // Links the card to its column of words: the View below takes this id and the Pressable names it
  // in `aria-describedby`, so both have to use the same value.
  const wordsId = useId()
  return (
    <CardShell>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="查看互动消息"
        accessibilityHint={`${figure}，${time}`}
        {...{'aria-describedby': wordsId}}
        onPress={onOpen}
        style={({pressed}) => [styles.card, {backgroundColor: colors.surface}, pressed && cardPressed]}
      >
        <View style={styles.picture}>
          <View style={[styles.symbol, styles.bubble, {borderColor: colors.surface}]}>
            <SymbolView name="bubble.left.fill" size={17} tintColor="#FFFFFF" />
          </View>
          <View style={[styles.symbol, styles.heart, {borderColor: colors.surface}]}>
            <SymbolView name="heart.fill" size={17} tintColor="#FFFFFF" />
          </View>
        </View>
        <View id={wordsId} style={styles.words}>
          <View style={[styles.line, isLarge && styles.wrapping]}>
            <Text numberOfLines={1} style={[styles.name, {color: colors.text}]}>
              互动消息
            </Text>
            <Text style={[styles.time, {color: colors.secondaryText}]}>{time}</Text>
          </View>
          <Text
            numberOfLines={isLarge ? undefined : 1}
            style={[styles.preview, {color: colors.secondaryText}]}
          >
            回复、点赞和关注消息
          </Text>
          <View style={styles.line}>
            <Text style={[styles.pill, pill]}>{figure}</Text>
            {!isLarge && (
              <Text numberOfLines={1} style={[styles.time, {color: colors.secondaryText}]}>
                回复 · 点赞 · 关注
              </Text>
            )}
          </View>
        </View>
      </Pressable>
    </CardShell>
  )
}

/**
 * The two 36-point circles sit in opposite corners of a 54-point square and so overlap by 18
 * points each way. The heart is drawn later and lies on top; the borders in the card's colour make
 * a gap between them.
 */
const styles = StyleSheet.create({
  card: {minHeight: 118, flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14},
  picture: {width: 54, height: 54},
  symbol: {
    position: 'absolute',
    width: 36,
    height: 36,
    borderRadius: radii.round,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  bubble: {top: 0, left: 0, backgroundColor: '#2FA37A'},
  heart: {bottom: 0, right: 0, backgroundColor: '#E5566B'},
  words: {flex: 1, gap: 4},
  line: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8},
  wrapping: {flexWrap: 'wrap'},
  name: {...type(17, '600'), flexShrink: 1},
  time: {...type(13), flexShrink: 1},
  preview: type(15),
  pill: {...type(13, '600'), borderRadius: 11, overflow: 'hidden', paddingHorizontal: 9, paddingVertical: 2},
})

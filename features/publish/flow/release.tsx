/*
 * Draws the choice of what to publish as a sideways row of radio cards, with the settlement note
 * of the chosen type below. The choice belongs to the caller: it comes in as `selected`, a tap
 * goes out through `select`, and both the card borders and the note follow from it on the next
 * render. The only state held here is the measured width of the row, from which the card width is
 * worked out.
 */
import {Keyboard, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useState} from 'react'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import type {PublishType} from '@/features/publish/draft/publish-draft'
import {PublishInfo} from './publish-info'

/**
 * The cards stand in this order. `type` is the React key, the value handed to `select` and the one
 * matched against `selected`, so it must be unique in the list.
 */
const types: {type: PublishType; title: string; detail: string; icon: string; note: string; copy: string}[] =
  [
    {
      type: 'task',
      title: '任务',
      detail: '临时找人干活、拉货或维修',
      icon: 'hand.raised.fill',
      note: '任务结算',
      copy: '任务完成后，按约定金额立即结算。',
    },
    {
      type: 'contract',
      title: '合约',
      detail: '租地、长期约定或整项承包',
      icon: 'checkmark.seal.fill',
      note: '合约结算',
      copy: '完成后先结算80%，剩余20%在7天无异议后结算。',
    },
    {
      type: 'ability',
      title: '能力集',
      detail: '提供更多的服务和机会',
      icon: 'sparkles',
      note: '预约与报名',
      copy: '用户预约或报名后，按约定金额和时间结算。',
    },
  ]
/**
 * Has the two fields that are read from a found entry, so the note can be drawn before anything is
 * chosen.
 */
const unchosen = {note: '结算说明', copy: '请选择任务、合约或能力集，查看对应的结算说明。'}

/** The page's margins, which the row crosses. */
const SIDE = 16
/** Two cards, the spaces and the edge of the third. */
const BESIDE_TWO = 52 + 2 * SIDE

type ReleaseProps = {selected?: PublishType; select: (type: PublishType) => void}

/** What somebody publishes, and when it is settled. */
export function Release({selected, select}: ReleaseProps) {
  const {colors} = useAppTheme()
  // Zero until the first layout, and until then a card is 150 wide. Afterwards a row of 390 gives
  // (390 - 84) / 2 = 153 for a card. The left padding, two cards and two gaps take 16 + 306 + 24 =
  // 346, so 44 of the third card shows that the row scrolls.
  const [rowWidth, setRowWidth] = useState(0)
  const {note, copy} = types.find(({type}) => type === selected) ?? unchosen
  return (
    <View style={styles.release}>
      <Text role="heading" style={[type(18, '700'), {color: colors.text}]}>
        发布为
      </Text>
      <ScrollView
        horizontal
        role="radiogroup"
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        onLayout={({nativeEvent}) => setRowWidth(nativeEvent.layout.width)}
        style={styles.row}
        contentContainerStyle={styles.cards}
      >
        {types.map((option) => {
          const isSelected = option.type === selected
          return (
            <Pressable
              key={option.type}
              accessibilityRole="radio"
              accessibilityLabel={option.title}
              aria-checked={isSelected}
              onPress={() => {
                // Because the row persists handled taps, a tap on a card does not close the
                // keyboard by itself.
                Keyboard.dismiss()
                select(option.type)
              }}
              style={({pressed}) => [
                styles.card,
                {
                  width: rowWidth ? (rowWidth - BESIDE_TWO) / 2 : 150,
                  backgroundColor: colors.elevated,
                  borderColor: isSelected ? colors.text : colors.separator,
                },
                pressed && underFinger,
              ]}
            >
              <SymbolView
                name={option.icon}
                size={22}
                tintColor={isSelected ? colors.text : colors.tertiaryText}
              />
              <Text style={[type(17, '700'), {color: colors.text}]}>{option.title}</Text>
              <Text style={[type(13), {color: colors.secondaryText}]}>{option.detail}</Text>
            </Pressable>
          )
        })}
      </ScrollView>
      <PublishInfo title={note} copy={copy} />
    </View>
  )
}

/**
 * The negative margin of `row` lets the cards scroll to the screen's edge, and the equal padding
 * of `cards` brings the first one back in line with the heading. Both must use `SIDE`.
 */
const styles = StyleSheet.create({
  release: {gap: 12},
  row: {marginHorizontal: -SIDE},
  cards: {gap: 12, paddingHorizontal: SIDE},
  card: {minHeight: 124, gap: 6, padding: 14, borderWidth: 2, borderRadius: radii.control},
})

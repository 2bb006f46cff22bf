/*
 * Draws the confirmation page for a draft: cover, text, place, phone, and then the price in one of
 * two forms. For kind 'ability' the price stands still beside a button that calls editPrice, while
 * other kinds get the agreed total with a keypad under it. No state is kept here: a pressed key
 * leaves through press, the parent changes the draft, and the next render works out the total from
 * the draft it is handed.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {formatCardAmount} from '@/api/schema/publication'
import {calculateSettlement} from '@/api/schema/settlement'
import {CoverCanvas} from '@/features/publish/cover/cover-canvas'
import type {PublishDraft, PublishType} from '@/features/publish/draft/publish-draft'
import {Button} from '@/shell/controls/button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {numeralFont, pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'

type PaymentProps = {
  draft: PublishDraft
  /**
   * Decides between the two price forms. Payment takes it in as kind, since the name type is
   * already the imported text style function.
   */
  type: PublishType
  /** Takes a key of the amount's keypad. */
  press: (key: string) => void
  /**
   * Reached from the 'ability' form alone; the other kinds change their amount on the keypad.
   */
  editPrice: () => void
}

/** The last look at a publication and its price. */
export function Payment({draft, type: kind, press, editPrice}: PaymentProps) {
  const {colors} = useAppTheme()
  const {content, location, phone, amount, amountUnit} = draft
  const isAbility = kind === 'ability'
  // Can come back empty, so both readers have a fallback: the rule line then shows the plain
  // formatted price, and the large total is replaced by words saying that the amount is still
  // open.
  const quote = calculateSettlement(draft)
  const price = formatCardAmount(amount, amountUnit)
  const line = [type(15), {color: colors.secondaryText}]
  return (
    <View style={styles.page}>
      <View style={styles.card}>
        <CoverCanvas draft={draft} />
      </View>
      <View style={styles.summary}>
        <Text style={[typography.bodyLarge, {color: colors.text}]}>{content}</Text>
        <Text style={line}>{location}</Text>
        <Text style={line}>{phone}</Text>
        {!isAbility && <Text style={line}>金额计算规则：{quote?.formula ?? price}</Text>}
      </View>
      {isAbility ? (
        <View style={[styles.price, {borderTopColor: colors.separator}]}>
          <View style={styles.fill}>
            <Text style={line}>服务价格</Text>
            <Text selectable style={[type(24, '700'), {color: colors.text}]}>
              {price}
            </Text>
          </View>
          <Button
            soft
            label="修改"
            accessibilityLabel="修改服务价格"
            onPress={editPrice}
            style={styles.edit}
          />
        </View>
      ) : (
        <View style={[styles.agreed, {borderTopColor: colors.separator}]}>
          <Text style={line}>约定金额</Text>
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.6}
            style={[numeralFont.bold, styles.total, {color: colors.text}]}
          >
            {quote ? `¥${quote.total}` : '金额待确认'}
          </Text>
          <Keypad press={press} />
          <View style={styles.note}>
            <SymbolView name="info.circle" size={18} tintColor={colors.secondaryText} />
            <Text style={[type(14), styles.fill, {color: colors.secondaryText}]}>
              平台不代收、不托管费用。完成后请双方在应用内确认结算状态。
            </Text>
          </View>
        </View>
      )}
    </View>
  )
}

/**
 * Spreading the string gives one entry per character, 11 in all, and 'back' makes 12: four rows of
 * three. The order here is the order on screen, and each entry is also the React key and the very
 * string handed to press.
 */
const keys = [...'123456789.0', 'back']

/**
 * Holds no amount of its own. Labels are looked up for 'back' and '.', and a digit, not being in
 * that table, is read out as itself.
 */
function Keypad({press}: {press: (key: string) => void}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.keypad}>
      {keys.map((key) => (
        <Pressable
          key={key}
          accessibilityRole="button"
          accessibilityLabel={{back: '删除', '.': '小数点'}[key] ?? key}
          onPress={() => press(key)}
          style={({pressed}) => [
            styles.key,
            {backgroundColor: colors.primaryButtonSoft},
            pressed && underFinger,
          ]}
        >
          {key === 'back' ? (
            <SymbolView name="delete.left" size={24} tintColor={colors.text} />
          ) : (
            <Text style={[type(22, '600'), {color: colors.text}]}>{key}</Text>
          )}
        </Pressable>
      ))}
    </View>
  )
}

/**
 * Three keys of 31.8% fill 95.4% of a row, and space-between shares the other 4.6% as two gaps. A
 * width above a third would wrap after two keys.
 */
const styles = StyleSheet.create({
  page: {gap: 18},
  card: {height: 320},
  summary: {gap: 6},
  price: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingTop: 16,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  fill: {flex: 1},
  edit: {minHeight: 48, paddingHorizontal: 20},
  agreed: {alignItems: 'center', gap: 12, paddingTop: 16, borderTopWidth: StyleSheet.hairlineWidth},
  total: {fontSize: 42, lineHeight: 50},
  keypad: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: 7,
  },
  key: {
    width: '31.8%',
    minHeight: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.control,
  },
  note: {flexDirection: 'row', gap: 8, alignSelf: 'stretch'},
})

/*
 * Chooses the unit of a price and shows how the price then reads. A row of chips offers the usual
 * units, and a sheet holds further ones by trade along with a field for a unit of one's own. The
 * chosen unit belongs to the owner; only the text of that field is state here, and it also decides
 * whether the sheet is open. The chips in the sheet and the typed unit end in `choose`, which
 * closes the sheet and reports a unit that differs from the current one.
 */
import {useState} from 'react'
import {ScrollView, StyleSheet, Text, TextInput, View} from 'react-native'
import {
  type AmountUnit,
  amountUnitLabel,
  customUnitLabelSchema,
  formatCardAmount,
  unitFromLabel,
} from '@/api/schema/publication'
import {Button} from '@/shell/controls/button'
import {Chip, Chips} from '@/shell/controls/chips'
import {radii, type, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'

/**
 * These have a chip without opening the sheet. A current unit from elsewhere joins them as a fifth
 * chip, so the selection can be seen.
 */
const mainUnits: AmountUnit[] = ['total', 'hour', 'day', 'custom:次']

/**
 * Written as the labels people read, then turned into units the same way as a typed label, so a
 * listed unit and the same one typed by hand are equal.
 */
const unitGroups = Object.entries({
  劳务用工: ['小时', '天', '人/天', '月'],
  教学培训: ['课时', '节', '期', '人'],
  搬运运输: ['趟', '车', '公里', '吨'],
  农活施工: ['亩', '平方米', '米'],
  维修制作: ['次', '件', '台', '套'],
}).map(([title, labels]) => ({title, units: labels.map(unitFromLabel)}))

/**
 * Shared by the row and the sheet, so a unit reads the same in both.
 */
const unitChips = {
  outlined: true,
  labelOf: amountUnitLabel,
  accessibilityLabelOf: (unit: AmountUnit) =>
    unit === 'total' ? '按总额计价' : `按${amountUnitLabel(unit)}计价`,
}

const isCustom = (unit: AmountUnit) => unit.startsWith('custom:')

type PricingUnitPickerProps = {
  value: AmountUnit
  /** Shows how the price will read. */
  amount: string
  /** Hears of a unit only when it is another one. */
  onChange: (unit: AmountUnit) => void
}

/** Chooses what a price is for: the whole job, an hour, or whatever people agree on. */
export function PricingUnitPicker({value, amount, onChange}: PricingUnitPickerProps) {
  const {colors} = useAppTheme()
  // Undefined means the sheet is closed. An empty string means it is open with nothing typed, so a
  // check for truth would not do.
  const [custom, setCustom] = useState<string>()
  // An empty or unreadable amount gives 0 or NaN, neither above 0, and the word for a total is
  // left out.
  const isWhole = value === 'total' && Number(amount) > 0
  // A custom unit fills the field with its label to be changed; for a unit such as `hour` the
  // field starts empty.
  const openSheet = (unit: AmountUnit) => setCustom(isCustom(unit) ? amountUnitLabel(unit) : '')

  function choose(unit: AmountUnit) {
    setCustom(undefined)
    // The owner may drop what depends on the unit, so picking the same one again must not count as
    // a change.
    if (unit !== value) onChange(unit)
  }

  // Pressing the selected chip again opens the sheet if its unit is custom. Other chips choose at
  // once.
  return (
    <View style={styles.picker}>
      <Chips
        {...unitChips}
        names={[...mainUnits, ...(mainUnits.includes(value) ? [] : [value])]}
        selected={value}
        onSelect={(unit) => (unit === value && isCustom(unit) ? openSheet(unit) : choose(unit))}
      >
        <Chip
          outlined
          label="更多 / 自定义"
          accessibilityLabel="更多计价单位或自定义"
          onPress={() => openSheet(value)}
        />
      </Chips>
      <Text selectable style={[type(15), {color: colors.secondaryText}]}>
        计价展示：{isWhole && '总额 '}
        {formatCardAmount(amount, value)}
      </Text>
      <Sheet
        open={custom !== undefined}
        onClose={() => setCustom(undefined)}
        title="选择计价单位"
        closeLabel="取消"
      >
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.groups}>
          {unitGroups.map(({title, units}) => (
            <View key={title} style={styles.group}>
              <Text style={[type(15, '600'), {color: colors.secondaryText}]}>{title}</Text>
              <Chips {...unitChips} label={title} names={units} selected={value} onSelect={choose} />
            </View>
          ))}
        </ScrollView>
        <CustomUnit text={custom ?? ''} onType={setCustom} amount={amount} onChoose={choose} />
      </Sheet>
    </View>
  )
}

type CustomUnitProps = {
  text: string
  onType: (text: string) => void
  amount: string
  onChoose: (unit: AmountUnit) => void
}

/** Stands below the units that scroll, so that the keyboard never covers it. */
function CustomUnit({text, onType, amount, onChoose}: CustomUnitProps) {
  const {colors} = useAppTheme()
  const isValid = customUnitLabelSchema.safeParse(text).success
  // Checks again, because the keyboard's done key gets here without passing the disabled button.
  const submit = () => isValid && onChoose(unitFromLabel(text))
  // An empty field gets the neutral hint, not the complaint, though it cannot be submitted unless
  // the schema accepts it. The preview waits for a valid label.
  return (
    <View style={[styles.custom, {borderTopColor: colors.separator}]}>
      <Text style={[type(15, '600'), {color: colors.text}]}>自定义单位</Text>
      <View style={[styles.field, {borderColor: colors.separator, backgroundColor: colors.surface}]}>
        <Text style={[type(17), {color: colors.secondaryText}]}>元 /</Text>
        <TextInput
          accessibilityLabel="自定义计价单位"
          value={text}
          onChangeText={onType}
          onSubmitEditing={submit}
          maxLength={8}
          returnKeyType="done"
          placeholder="例如：课时、人/天"
          placeholderTextColor={colors.tertiaryText}
          style={[styles.input, {color: colors.text}]}
        />
      </View>
      <Text style={[type(14), {color: colors.secondaryText}]}>
        {text && !isValid
          ? '请输入 1～8 个字，可用 / 组合单位，不含标点符号'
          : '填写 1～8 个字，无需输入“元”；支持人/天等组合'}
      </Text>
      {isValid && (
        <Text selectable style={[type(15), {color: colors.text}]}>
          预览：{formatCardAmount(amount, unitFromLabel(text))}
        </Text>
      )}
      <Button label="使用自定义单位" disabled={!isValid} onPress={submit} />
    </View>
  )
}

const styles = StyleSheet.create({
  picker: {gap: 10},
  groups: {gap: 18, paddingHorizontal: 20, paddingTop: 8, paddingBottom: 16},
  group: {gap: 8},
  custom: {gap: 8, paddingHorizontal: 20, paddingTop: 14, borderTopWidth: StyleSheet.hairlineWidth},
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 14,
    borderWidth: 1,
    borderRadius: radii.control,
  },
  input: {flex: 1, minHeight: 48, paddingRight: 14, fontSize: 17},
})

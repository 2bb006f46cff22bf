/*
 * Holds two stateless pieces for the live task pages, a section heading with a line below it and a
 * notice on how the paid money is used. Both take their colours from the current theme.
 */
import {StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, type, useAppTheme} from '@/shell/theme'

/** What a section of the page is about. */
export function SectionHead({title, line}: {title: string; line: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.head}>
      <Text role="heading" style={[type(20, '700'), {color: colors.text}]}>
        {title}
      </Text>
      <Text style={[type(15), {color: colors.secondaryText}]}>{line}</Text>
    </View>
  )
}

/** What becomes of the money that was paid for tasks. */
export function MoneyNotice() {
  // The text has `flex: 1` so that it wraps beside the symbol and does not run out of the row.
  const {colors} = useAppTheme()
  return (
    <View style={[styles.notice, {backgroundColor: colors.elevated}]}>
      <SymbolView name="info.circle.fill" size={20} tintColor={colors.secondaryText} />
      <Text style={[type(14), styles.fill, {color: colors.secondaryText}]}>
        认领款用于任务奖励及平台组织服务；出资用户不获得现金回报。未完成任务会重新发放，多次发放仍未完成的款项将转为助农补贴，不退回出资人。
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  head: {gap: 4},
  notice: {flexDirection: 'row', gap: 10, borderRadius: radii.control, padding: 14},
  fill: {flex: 1},
})

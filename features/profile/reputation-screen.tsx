/*
 * Shows a credit score card and two record rows, all with fixed texts for somebody who has no
 * score yet. Nothing is fetched and there is no state; the theme is the one input. The score card
 * and the rows share the same card, title and line styles, which are put together once per render.
 */
import {StyleSheet, Text, View} from 'react-native'
import {GlassScreen} from '@/shell/glass-screen'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pageColumn} from '@/shell/page-column'
import {numeralFont, useAppTheme} from '@/shell/theme'

/**
 * The const assertion keeps each tone a literal, so colors[record.tone] is checked against the
 * names in the theme. A plain string would not do as an index there. Titles serve as React keys
 * and must differ.
 */
const records = [
  {icon: 'checkmark.seal.fill', tone: 'success', title: '履约记录', line: '暂时没有可统计的履约数据'},
  {icon: 'star.fill', tone: 'warning', title: '收到的评价', line: '完成一次合作后即可互相评价'},
] as const

export function ReputationScreen() {
  const {colors} = useAppTheme()
  const card = [styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]
  const title = [styles.title, {color: colors.text}]
  const line = [styles.line, {color: colors.secondaryText}]
  // The dash stands where a number would be. A screen reader may skip or misread it, hence the
  // spoken label 暂无.
  return (
    <GlassScreen title="信用与评价" backgroundColor={colors.elevated} contentContainerStyle={styles.content}>
      <View style={[card, styles.score]}>
        <Text style={title}>当前信用分</Text>
        <Text accessibilityLabel="暂无" style={[numeralFont.bold, styles.number, {color: colors.text}]}>
          —
        </Text>
        <Text style={[line, styles.centred]}>完成任务并获得评价后，这里会展示你的信用表现。</Text>
      </View>
      <View style={card}>
        {records.map((record, index) => (
          <View
            key={record.title}
            style={[
              styles.row,
              index > 0 && {borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.separator},
            ]}
          >
            <SymbolView name={record.icon} size={24} tintColor={colors[record.tone]} />
            <View style={styles.words}>
              <Text style={title}>{record.title}</Text>
              <Text style={line}>{record.line}</Text>
            </View>
          </View>
        ))}
      </View>
    </GlassScreen>
  )
}

/**
 * The flex on words lets long lines wrap beside the icon instead of running out of the card.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 16},
  card: {borderRadius: 18, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden'},
  score: {marginTop: 16, alignItems: 'center', paddingHorizontal: 20, paddingVertical: 28, gap: 8},
  number: {fontSize: 56, lineHeight: 64},
  row: {flexDirection: 'row', alignItems: 'center', gap: 14, padding: 16},
  words: {flex: 1, gap: 2},
  title: {fontSize: 17, lineHeight: 24, fontWeight: '600'},
  line: {fontSize: 15, lineHeight: 22},
  centred: {textAlign: 'center'},
})

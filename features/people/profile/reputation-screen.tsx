/*
 * Draws a static page with a dash in place of the credit score and one row for each entry of a
 * fixed list, each saying there is nothing to count yet. It takes no props and runs no query, so
 * what it shows varies with the theme alone. The dash carries its own accessibility label, because
 * the sign by itself tells a listener nothing.
 */
import {StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {Row, Section} from '@/shell/lists/rows'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {numeralFont, type, useAppTheme} from '@/shell/theme'

/**
 * The tone is a key of the theme's colors and is looked up while rendering; `as const` keeps it a
 * literal so that lookup type-checks. Titles double as React keys and must stay distinct.
 */
const records = [
  {icon: 'checkmark.seal.fill', tone: 'success', title: '履约记录', line: '暂时没有可统计的履约数据'},
  {icon: 'star.fill', tone: 'warning', title: '收到的评价', line: '完成一次合作后即可互相评价'},
] as const

export function ReputationScreen() {
  const {colors} = useAppTheme()
  return (
    <GlassScreen
      backAccessibilityLabel="返回"
      title="信用与评价"
      backgroundColor={colors.elevated}
      topSpacing={16}
      contentContainerStyle={styles.content}
    >
      <Section>
        <View style={styles.score}>
          <Text style={[styles.title, {color: colors.text}]}>当前信用分</Text>
          <Text accessibilityLabel="暂无" style={[styles.number, {color: colors.text}]}>
            —
          </Text>
          <Text style={[styles.line, {color: colors.secondaryText}]}>
            完成任务并获得评价后，这里会展示你的信用表现。
          </Text>
        </View>
      </Section>
      <Section>
        {records.map(({icon, tone, title, line}) => (
          <Row
            key={title}
            stacked
            icon={<SymbolView name={icon} size={24} tintColor={colors[tone]} />}
            title={title}
            detail={line}
          />
        ))}
      </Section>
    </GlassScreen>
  )
}

const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 16},
  score: {alignItems: 'center', paddingHorizontal: 20, paddingVertical: 28, gap: 8},
  number: {...type(32), ...numeralFont.bold},
  title: type(17, '600'),
  line: {...type(15), textAlign: 'center'},
})

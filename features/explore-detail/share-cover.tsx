/*
 * Draws a job as a self-contained card: kind, title, pay, place, time, description and where to
 * find the rest. The caller's ref lands on the outer view, so that the card can be captured as a
 * picture. Its texts come from `facts`, and the host in the footer is taken from the app's web
 * address, without scheme or path.
 */
import type {Ref} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {webAddress} from '@/api/web-address'
import {Clock, MapPin} from '@/shell/icons/glyphs'
import {useAppTheme} from '@/shell/theme'
import type {JobKind} from '@/api/queries/jobs'
import type {JobFacts} from './job-facts'

type ShareCoverProps = {ref: Ref<View>; kind: JobKind; facts: JobFacts}

/** The job as a picture that explains itself in another app. */
export function ShareCover({ref, kind, facts}: ShareCoverProps) {
  // The colours follow the current theme, so the same job gives a light or a dark picture
  // depending on the device it is made on; the border colour in the styles is fixed.
  const {colors} = useAppTheme()
  const plain = {color: colors.text}
  const quiet = {color: colors.secondaryText}
  // Font scaling is off for the texts, so the reader's system font size does not change the
  // picture. The line limits bound its height however long the job's own texts are.
  return (
    // A flattened view could not be captured.
    <View ref={ref} collapsable={false} style={[styles.cover, {backgroundColor: colors.surface}]}>
      <View style={styles.ends}>
        <Text allowFontScaling={false} style={[styles.brand, quiet]}>
          TOLVANE
        </Text>
        <Text allowFontScaling={false} style={[styles.kind, {color: colors.tint}]}>
          {kind === 'contract' ? '合约' : '任务'}
        </Text>
      </View>
      <Text allowFontScaling={false} numberOfLines={2} style={[styles.title, plain]}>
        {facts.title}
      </Text>
      <View style={styles.price}>
        <Text allowFontScaling={false} style={[styles.amount, plain]}>
          ¥{facts.amount}
        </Text>
        <Text allowFontScaling={false} style={[styles.note, quiet]}>
          服务报酬
        </Text>
      </View>
      <View style={[styles.rule, {backgroundColor: colors.separator}]} />
      <View style={styles.line}>
        <MapPin size={15} color={colors.text} />
        <Text allowFontScaling={false} numberOfLines={1} style={[styles.lineText, plain]}>
          {facts.place}
        </Text>
      </View>
      <View style={styles.line}>
        <Clock size={15} color={colors.secondaryText} />
        <Text allowFontScaling={false} numberOfLines={1} style={[styles.lineText, quiet]}>
          {facts.timing}
        </Text>
      </View>
      <Text allowFontScaling={false} style={[styles.heading, plain]}>
        工作内容
      </Text>
      <Text allowFontScaling={false} numberOfLines={4} style={[styles.description, quiet]}>
        {facts.description || '发布者暂未补充详细说明。'}
      </Text>
      <View style={[styles.ends, styles.footer]}>
        <Text allowFontScaling={false} style={[styles.invitation, quiet]}>
          打开Ruvelo查看详情
        </Text>
        <Text allowFontScaling={false} numberOfLines={1} style={[styles.host, {color: colors.tint}]}>
          {new URL(webAddress()).host}
        </Text>
      </View>
    </View>
  )
}

/**
 * With one line each of title and description, the paddings, gaps and line heights add up to about
 * 360, the minimum height. At the limits of two title lines and four description lines, the card
 * grows by 36 and 66 to about 462. The footer's automatic top margin takes up whatever height is
 * spare and holds it at the bottom edge. `host` may shrink, so a long one is cut short beside the
 * invitation.
 */
const styles = StyleSheet.create({
  cover: {
    minHeight: 360,
    padding: 22,
    gap: 12,
    borderRadius: 22,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: '#DDE1E7',
  },
  ends: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12},
  brand: {fontSize: 11, lineHeight: 16, fontWeight: '800', letterSpacing: 1.4},
  kind: {fontSize: 12, lineHeight: 16, fontWeight: '700'},
  title: {fontSize: 28, lineHeight: 36, fontWeight: '800', marginTop: 16},
  price: {flexDirection: 'row', alignItems: 'baseline', gap: 8},
  amount: {fontSize: 30, lineHeight: 38, fontWeight: '800', fontVariant: ['tabular-nums']},
  note: {fontSize: 12, lineHeight: 16},
  rule: {height: StyleSheet.hairlineWidth},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  lineText: {flex: 1, fontSize: 14, lineHeight: 20},
  heading: {fontSize: 17, lineHeight: 24, fontWeight: '800', marginTop: 12},
  description: {fontSize: 14, lineHeight: 22},
  footer: {marginTop: 'auto'},
  invitation: {fontSize: 11, lineHeight: 16},
  host: {flexShrink: 1, fontSize: 11, lineHeight: 16, fontWeight: '800'},
})

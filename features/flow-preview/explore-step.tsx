/*
 * Composes a still of the explore page: a hero, a title row, filters, a task card, two tiles and a
 * news strip. Apart from the county and distance of sampleTask, the words written here are fixed.
 * Colours are looked up by the current scheme, so the still follows light and dark mode. The
 * search icon, filters and news strip have no press handlers.
 */
import {StyleSheet, Text, View} from 'react-native'
import harvest from '@/assets/images/corn-harvest.jpg'
import piano from '@/assets/images/offer-piano.jpg'
import {ChevronRight, MapPin, Search, Sparkles} from '@/shell/icons/glyphs'
import {semanticColors, typography, useAppTheme} from '@/shell/theme'
import {MediaTaskCard} from './media-task-card'
import {MediaTile} from './media-tile'
import {sampleTask} from './sample-task'

/**
 * The county appears twice, in the hero and in the news strip, and is taken from the sample so
 * that both name the same place.
 */
const {county, distance} = sampleTask

/** A picture of the explore home. */
export function ExploreStep() {
  const {colors, isDark, scheme} = useAppTheme()
  // Each accent is a set of colours keyed by scheme. In dark mode contract[scheme] reads
  // contract.dark, and the key with "Soft" added reads contract.darkSoft, the tint behind it.
  const {contract, completed, content} = semanticColors
  const quiet = {color: colors.secondaryText}
  // The pin's icon uses the soft dark tint in dark mode and white otherwise, to stand out from the
  // accent disc. The first filter is written apart from the mapped ones because it alone has the
  // current style; nothing can change which one that is. The two tiles take different accents,
  // contract and completed, to tell their kinds apart.
  return (
    <View style={styles.page}>
      <View style={[styles.hero, {backgroundColor: contract[`${scheme}Soft`]}]}>
        <View style={styles.words}>
          <Text style={[styles.eyebrow, {color: contract[scheme]}]}>{`${county} · ${distance}`}</Text>
          <Text role="heading" style={[styles.heroTitle, {color: colors.text}]}>
            附近有人在找帮手
          </Text>
          <Text style={[typography.body, quiet]}>先看现场，再决定要不要接。</Text>
        </View>
        <View style={[styles.ring, {borderColor: contract[scheme]}]}>
          <View style={[styles.pin, {backgroundColor: contract[scheme]}]}>
            <MapPin size={20} color={isDark ? contract.darkSoft : '#FFFFFF'} />
          </View>
        </View>
      </View>
      <View style={styles.row}>
        <View style={styles.words}>
          <Text role="heading" style={[styles.title, {color: colors.text}]}>
            探索
          </Text>
          <Text style={[typography.body, quiet]}>附近的任务、合约和能力，都在这里</Text>
        </View>
        <Search size={23} color={colors.text} />
      </View>
      <View style={[styles.filters, {borderBottomColor: colors.separator}]}>
        <Text style={[styles.filter, styles.current, {color: colors.text}]}>全部</Text>
        {['任务', '合约', '能力', '活动'].map((name) => (
          <Text key={name} style={[styles.filter, quiet]}>
            {name}
          </Text>
        ))}
      </View>
      <MediaTaskCard />
      <View style={styles.tiles}>
        <MediaTile
          picture={harvest}
          accent={contract[scheme]}
          kind="合约"
          title="两亩地秋收"
          detail="3 天内 · ¥600"
          action="查看合约"
        />
        <MediaTile
          picture={piano}
          accent={completed[scheme]}
          kind="能力"
          title="儿童钢琴陪练"
          detail="¥120 / 节起"
          action="查看能力"
        />
      </View>
      <View style={[styles.strip, {backgroundColor: colors.elevated}]}>
        <View style={[styles.badge, {backgroundColor: content[`${scheme}Soft`]}]}>
          <Sparkles size={20} color={content[scheme]} />
        </View>
        <View style={styles.words}>
          <Text style={[styles.news, {color: colors.text}]}>{`${county}今天有 81 条新动态`}</Text>
          <Text style={[typography.body, quiet]}>看看大家正在聊什么</Text>
        </View>
        <ChevronRight size={18} color={colors.tertiaryText} />
      </View>
    </View>
  )
}

/**
 * The ring's rotation carries over to what is in it. The pin's disc is round and shows no tilt,
 * but the icon leans by the same 12 degrees. words is used in three rows, where its flex takes the
 * width that the icon or ring beside it leaves over.
 */
const styles = StyleSheet.create({
  page: {gap: 18},
  words: {flex: 1, gap: 2},
  hero: {flexDirection: 'row', alignItems: 'center', gap: 10, padding: 18, borderRadius: 22},
  eyebrow: {fontSize: 15, lineHeight: 21, fontWeight: '600'},
  heroTitle: {fontSize: 22, lineHeight: 30, fontWeight: '700'},
  ring: {
    width: 68,
    height: 68,
    borderWidth: 2,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    transform: [{rotate: '-12deg'}],
  },
  pin: {width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center'},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  title: {fontSize: 26, lineHeight: 34, fontWeight: '700'},
  filters: {flexDirection: 'row', gap: 22, paddingBottom: 12, borderBottomWidth: StyleSheet.hairlineWidth},
  filter: {fontSize: 17, lineHeight: 24},
  current: {fontWeight: '700'},
  tiles: {flexDirection: 'row', gap: 12},
  strip: {flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14, borderRadius: 18},
  badge: {width: 42, height: 42, borderRadius: 21, alignItems: 'center', justifyContent: 'center'},
  news: {fontSize: 16, lineHeight: 23, fontWeight: '600'},
})

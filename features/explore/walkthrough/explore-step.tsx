/*
 * Draws a still picture of the explore home for the walkthrough: a hero, a heading with filters,
 * one large task card, two tiles and a strip of news. Nothing in it can be pressed, and the
 * buttons and filters are plain views and texts. The task's words come from sampleTask, which
 * keeps this step in line with the others, while the tiles and the news have fixed texts of their
 * own. Colours follow the theme except on the photograph, where they are fixed.
 */
import {Image, ImageBackground} from 'expo-image'
import {LinearGradient} from 'expo-linear-gradient'
import {StyleSheet, Text, View} from 'react-native'
import harvest from '@/assets/images/corn-harvest.jpg'
import neighbours from '@/assets/images/nearby-jobs-background.png'
import piano from '@/assets/images/offer-piano.jpg'
import {ArrowUpRight, ChevronRight, MapPin, Search, Sparkles} from '@/shell/icons/glyphs'
import {numeralFont, radii, semanticColors, type, typography, useAppTheme} from '@/shell/theme'
import {sampleTask} from './flow-steps'

/**
 * Read once when the module loads, which is enough because the sample never changes. ExploreStep
 * and MediaTaskCard both use these values, so the distance in the hero and on the card is the
 * same.
 */
const {county, distance, request, pickup, deadline, reward} = sampleTask

/** A picture of the explore home. */
export function ExploreStep() {
  // isDark is needed just for the icon in the pin. The pin's fill changes with the scheme, so the
  // icon on it switches between darkSoft and white.
  const {colors, isDark, scheme} = useAppTheme()
  // Each accent has a shade per scheme and a soft one beside it. `${scheme}Soft` reads darkSoft in
  // the dark scheme, used for surfaces, while the plain scheme name gives the stronger shade for
  // text, borders and icons.
  const {contract, completed, content} = semanticColors
  // Laid over several text styles below, so it holds nothing but the colour.
  const quiet = {color: colors.secondaryText}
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
        <Text style={[styles.current, {color: colors.text}]}>全部</Text>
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
 * The order of the children matters: the gradient comes before the words and therefore lies under
 * them. It is positioned absolutely, so it takes no part in the layout, and space-between has just
 * two blocks to spread: the pills at the top and the words at the bottom. White text stays
 * readable because the shade darkens the lower part of the picture in both colour schemes.
 */
function MediaTaskCard() {
  return (
    <ImageBackground source={neighbours} contentFit="cover" style={styles.card}>
      <LinearGradient colors={['transparent', 'rgba(12, 16, 24, 0.88)']} style={styles.shade} />
      <View style={styles.ends}>
        <Text style={[styles.pill, styles.onPicture]}>任务 · 急赏</Text>
        <Text style={[styles.pill, styles.onPicture]}>{distance}</Text>
      </View>
      <View style={styles.cardWords}>
        <Text style={styles.cardTitle}>{request}</Text>
        <Text style={styles.cardLine}>{`${pickup} · ${deadline}`}</Text>
        <View style={styles.ends}>
          <Text style={styles.reward}>{reward}</Text>
          <View style={[styles.pill, styles.accept]}>
            <Text style={styles.acceptText}>接单</Text>
            <ArrowUpRight size={17} color="#111827" />
          </View>
        </View>
      </View>
    </ImageBackground>
  )
}

type MediaTileProps = {
  /**
   * A bundled image, which React Native's bundler turns into an asset number on phones. An address
   * as a string does not fit here.
   */
  picture: number
  /**
   * A finished colour, already chosen for the current scheme by the caller.
   */
  accent: string
  kind: string
  title: string
  detail: string
  /**
   * Only the words. The tile adds the arrow after them and does nothing when tapped.
   */
  action: string
}

/**
 * The accent colours the kind alone; the other texts take theme colours, so two tiles side by side
 * differ just in that one line. Both tiles have flex 1 and share the row's width equally, whatever
 * the length of their words.
 */
function MediaTile({picture, accent, kind, title, detail, action}: MediaTileProps) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.tile, {backgroundColor: colors.elevated}]}>
      <Image source={picture} contentFit="cover" style={styles.picture} />
      <View style={styles.tileWords}>
        <Text style={[styles.kind, {color: accent}]}>{kind}</Text>
        <Text style={[typography.cardTitle, {color: colors.text}]}>{title}</Text>
        <Text style={[styles.detail, {color: colors.secondaryText}]}>{detail}</Text>
        <Text style={[styles.action, {color: colors.text}]}>{`${action}  ›`}</Text>
      </View>
    </View>
  )
}

/**
 * The ring is turned by 12 degrees, and the pin with its icon turns along because it is a child of
 * the ring. The shade starts at 30% of the card's 286 points, about 86 from the top, and reaches
 * the lower edge. Card and tile hide their overflow so that the pictures follow the rounded
 * corners. Where a text style is spread first, the keys after it win, as with the numeral font of
 * the reward.
 */
const styles = StyleSheet.create({
  page: {gap: 18},
  words: {flex: 1, gap: 2},
  hero: {flexDirection: 'row', alignItems: 'center', gap: 10, padding: 18, borderRadius: radii.panel},
  eyebrow: type(15, '600'),
  heroTitle: type(22, '700'),
  ring: {
    width: 68,
    height: 68,
    borderWidth: 2,
    borderRadius: radii.panel,
    alignItems: 'center',
    justifyContent: 'center',
    transform: [{rotate: '-12deg'}],
  },
  pin: {width: 44, height: 44, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  title: type(24, '700'),
  filters: {flexDirection: 'row', gap: 22, paddingBottom: 12, borderBottomWidth: StyleSheet.hairlineWidth},
  filter: type(17),
  current: type(17, '700'),
  tiles: {flexDirection: 'row', gap: 12},
  strip: {flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14, borderRadius: radii.card},
  badge: {width: 42, height: 42, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  news: type(16, '600'),

  card: {
    height: 286,
    borderRadius: radii.panel,
    overflow: 'hidden',
    padding: 16,
    justifyContent: 'space-between',
  },
  shade: {position: 'absolute', top: '30%', left: 0, right: 0, bottom: 0},
  ends: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  pill: {borderRadius: radii.round, overflow: 'hidden', paddingHorizontal: 12, paddingVertical: 5},
  onPicture: {...type(14, '600'), color: '#FFFFFF', backgroundColor: 'rgba(12, 16, 24, 0.58)'},
  cardWords: {gap: 3},
  cardTitle: {...type(20, '700'), color: '#FFFFFF'},
  cardLine: {...type(15), color: '#E5E7EB'},
  reward: {...type(32), ...numeralFont.bold, color: '#FFFFFF'},
  accept: {flexDirection: 'row', alignItems: 'center', gap: 4, backgroundColor: '#FFFFFF'},
  acceptText: {...type(16, '600'), color: '#111827'},

  tile: {flex: 1, borderRadius: radii.card, overflow: 'hidden'},
  picture: {width: '100%', height: 108},
  tileWords: {padding: 12, gap: 2},
  kind: type(14, '600'),
  detail: type(14),
  action: {...type(15, '500'), marginTop: 6},
})

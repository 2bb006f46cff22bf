/*
 * Draws the coloured card of an example offer from the ability part of a task. The kind of ability
 * picks a palette and a glyph, and the theme decides whether text takes the palette's ink or the
 * app's own text colour. Cover, title, price and place form one button that hands the whole task
 * to onOpen. The publisher's line with the heart stands below that button, not inside it, so a tap
 * on the heart doesn't open the card.
 */
import {Image} from 'expo-image'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {Glyph} from '@/shell/icons/glyph'
import {MapPin, Megaphone, MusicNote, Wrench} from '@/shell/icons/glyphs'
import {type, useAppTheme} from '@/shell/theme'
import {type ExploreAbilityInfo, type ExploreCardItem, formatExploreLocation} from './explore-card-item'
import {ExplorePublisherFooter} from './explore-publisher-footer'
import {TractorIcon} from './tractor-icon'

/**
 * In a dark theme `dark` takes the place of `background`. Ink and sticker have no dark twin: the
 * sticker keeps its light colour in both themes, and the glyph on it needs the same dark ink.
 */
type KindStyle = {
  background: string
  dark: string
  ink: string
  sticker: string
  Glyph: Glyph | typeof TractorIcon
}
/**
 * Keyed by the union of kinds, so a kind added to ExploreAbilityInfo without a palette here fails
 * to compile.
 */
const kinds: Record<ExploreAbilityInfo['kind'], KindStyle> = {
  piano: {background: '#DDF7F0', dark: '#173B35', ink: '#006D60', sticker: '#FFDB65', Glyph: MusicNote},
  repair: {background: '#F6F5F3', dark: '#292B30', ink: '#19233D', sticker: '#FFBD59', Glyph: Wrench},
  recruit: {background: '#F1ECFA', dark: '#342A44', ink: '#514274', sticker: '#F7C5E6', Glyph: Megaphone},
  tractor: {background: '#F6F5F3', dark: '#292B30', ink: '#19233D', sticker: '#FFF0AD', Glyph: TractorIcon},
}

type ExploreAbilityCardProps = {
  task: ExploreCardItem
  favorite: boolean
  onOpen: (task: ExploreCardItem) => void
  onFavorite?: (id: string) => void
}

/** The card of an example offer. */
export function ExploreAbilityCard({task, favorite, onOpen, onFavorite}: ExploreAbilityCardProps) {
  const {colors, isDark} = useAppTheme()
  const {ability} = task
  // Comes after the theme hook, since hooks must run in the same order on every render. A task
  // without ability data draws nothing.
  if (!ability) return null
  // The glyph is taken out under a capital name so that JSX treats it as a component; what is left
  // in `kind` is colours.
  const {Glyph, ...kind} = kinds[ability.kind]
  // For text on the card's body. It must be a six-digit hex colour, because the line above the
  // price appends two digits of opacity to it: #19233D becomes #19233D25, about 15% opaque.
  const ink = isDark ? colors.text : kind.ink
  const warm = ability.kind === 'repair' || ability.kind === 'tractor'
  // Red for repair and tractor, lighter on the dark ground; the other kinds write the price in the
  // ink of the title.
  const priceColor = warm ? (isDark ? '#FF8888' : '#D6484C') : ink
  return (
    <View style={{backgroundColor: isDark ? kind.dark : kind.background}}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${task.title}，${task.reward}，能力示例，查看详情`}
        onPress={() => onOpen(task)}
        style={({pressed}) => pressed && {opacity: 0.8}}
      >
        <View style={styles.cover}>
          <Image
            source={task.image}
            recyclingKey={task.id}
            contentFit="cover"
            style={StyleSheet.absoluteFill}
          />
          {ability.kind === 'piano' && <Text style={[styles.motto, {color: kind.ink}]}>认真做好每件事</Text>}
          <View style={[styles.sticker, {backgroundColor: kind.sticker}]}>
            <Glyph size={29} color={kind.ink} />
          </View>
        </View>
        <View style={styles.copy}>
          <Text numberOfLines={2} textBreakStrategy="balanced" style={[styles.title, {color: ink}]}>
            {task.title}
          </Text>
          <Text numberOfLines={1} style={[styles.small, {color: isDark ? colors.secondaryText : '#60677E'}]}>
            {ability.subtitle}
          </Text>
          <View style={[styles.foot, {borderTopColor: `${ink}25`}]}>
            <Text style={[styles.price, {color: priceColor}]}>
              {ability.price}
              <Text style={styles.small}>{ability.priceUnit}</Text>
            </Text>
            <View style={styles.place}>
              <MapPin size={13} color={ink} />
              <Text numberOfLines={2} style={[styles.small, styles.placeText, {color: ink}]}>
                {formatExploreLocation(task)}
              </Text>
            </View>
          </View>
        </View>
      </Pressable>
      <ExplorePublisherFooter task={task} favorite={favorite} onFavorite={onFavorite} />
    </View>
  )
}

const styles = StyleSheet.create({
  cover: {aspectRatio: 1.3},
  motto: {position: 'absolute', top: 10, left: 10, ...type(12, '700')},
  sticker: {
    position: 'absolute',
    top: 8,
    right: 8,
    width: 43,
    height: 43,
    borderRadius: 14,
    borderCurve: 'continuous',
    alignItems: 'center',
    justifyContent: 'center',
    transform: [{rotate: '8deg'}],
  },
  copy: {padding: 10, gap: 4},
  title: type(20, '800'),
  small: type(12),
  foot: {borderTopWidth: StyleSheet.hairlineWidth, marginTop: 4, paddingTop: 6, gap: 4},
  price: type(20, '800'),
  place: {flexDirection: 'row', alignItems: 'flex-start', gap: 3},
  placeText: {flex: 1},
})

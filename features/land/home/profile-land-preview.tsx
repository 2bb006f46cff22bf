/*
 * Draws a card that opens the land map, with a small picture of the first parcel that isn't hidden
 * and a caption on the state of the land. Bringing the screen to the front starts a read and a
 * sync of the store. Until the store is known to hold this person's land, the card treats it as
 * not ready and the picture falls back to a made-up shape.
 */
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import Svg, {Path, Polygon} from 'react-native-svg'
import {boxAround, type PlanePoint} from '@/api/schema/land/land-geometry'
import type {LandParcel} from '@/api/schema/land/land-parcel'
import {useAuth} from '@/api/session'
import {parcelVisualTheme} from '@/features/land/map/parcel-visual-theme'
import {useLandStore} from '@/features/land/sync/land-store'
import {useLandInFront} from '@/features/land/use-land-in-front'
import {ChevronRight} from '@/shell/icons/glyphs'
import {radii, type, useAppTheme} from '@/shell/theme'

/** Leads from the person's own page to their land. */
export function ProfileLandPreview() {
  const {isDark, colors} = useAppTheme()
  const router = useRouter()
  const userId = useAuth(({user}) => user?.id)
  const {accountId, parcels, hydrated, isKnown, storageError} = useLandStore()
  const wasAsked = useLandInFront()

  // The accounts are compared because the store may still hold another person's land just after a
  // change of user. The check for undefined is needed as well: signed out, two missing ids would
  // count as equal.
  const isReady = hydrated && isKnown && !storageError && userId !== undefined && accountId === userId
  const caption = isReady
    ? parcels.length
      ? `${parcels.length} 块地 · 查看地图与边界`
      : '在地图上添加和管理地块'
    : storageError || wasAsked
      ? '暂未读取地块 · 点击查看地图'
      : '正在读取…'
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="我的地块，查看地图"
      accessibilityHint={
        isReady && !parcels.length ? '进入地图，设置村庄并添加地块' : '进入完整地图，查看和管理地块'
      }
      onPress={() => router.push('/my-land')}
      style={({pressed}) => [styles.card, {backgroundColor: colors.surface}, pressed && styles.pressed]}
    >
      <View aria-hidden style={[styles.tile, {backgroundColor: isDark ? '#232826' : '#eef2ea'}]}>
        <Drawing parcels={isReady ? parcels : []} dark={isDark} />
      </View>
      <View style={styles.words}>
        <Text style={[type(17, '600'), {color: colors.text}]}>我的地块</Text>
        <Text style={[type(14), {color: colors.secondaryText}]}>{caption}</Text>
      </View>
      <ChevronRight size={16} color={colors.tertiaryText} />
    </Pressable>
  )
}

/**
 * A stored layout ring is taken as it is. Otherwise degrees are flattened: a degree of longitude
 * shrinks with the cosine of the latitude, to half at 60°, and latitude is negated because y grows
 * downwards in SVG. One latitude serves the whole parcel, so its shape isn't skewed.
 */
const outlineOf = ({layout, polygon, location}: LandParcel): PlanePoint[] =>
  layout?.ring ??
  polygon.map(({latitude, longitude}) => [
    longitude * Math.cos((location.latitude * Math.PI) / 180),
    -latitude,
  ])

/** The outline in the middle of the drawing, as large as its longer side allows. */
function fittedOutline(parcel: LandParcel): PlanePoint[] {
  const points = outlineOf(parcel)
  const {left, top, right, bottom} = boxAround(points)
  // The smaller ratio makes both sides fit. A box of 300 by 100 gives min(0.58, 1.06) = 0.58 and
  // becomes 174 by 58. A side of zero length counts as 1 to avoid dividing by zero.
  const scale = Math.min(174 / (right - left || 1), 106 / (bottom - top || 1))
  // The result is centred on 0,0, which the drawing relies on: it scales by 0.33 and moves the
  // centre to 54,53, so the full width of 174 takes up about 57 of the 100 units.
  return points.map(([x, y]) => [(x - (left + right) / 2) * scale, (y - (top + bottom) / 2) * scale])
}

function Drawing({parcels, dark}: {parcels: LandParcel[]; dark: boolean}) {
  const index = parcels.findIndex(({mapHidden}) => !mapHidden)
  const parcel = parcels[index]
  const outline = parcel && fittedOutline(parcel)
  // The colour follows the layout's slot, or else the place among all parcels, hidden ones
  // included. The -1 of an empty result is raised to 0 so that the theme still gets a valid index.
  const {fill, border} = parcelVisualTheme(dark, parcel?.layout?.slot ?? Math.max(0, index))
  return (
    <Svg width={56} height={56} viewBox="0 0 100 100">
      <Path
        d="M-5 78 C25 62 40 96 105 66"
        fill="none"
        stroke={dark ? '#3c4340' : '#ffffff'}
        strokeWidth={11}
      />
      <Path d="M18 -5 C30 30 8 62 30 105" fill="none" stroke={dark ? '#4b5d68' : '#c4d3dc'} strokeWidth={5} />
      {!outline && (
        <Polygon
          points="28,35 58,23 77,49 57,76 24,64"
          fill={dark ? '#4d6355' : '#b9ceb6'}
          stroke={dark ? '#7f9a88' : '#8aa588'}
          strokeWidth={2}
          strokeLinejoin="round"
        />
      )}
      {outline && outline.length >= 3 && (
        <Polygon
          points={outline.join(' ')}
          transform="translate(54 53) scale(0.33)"
          fill={fill}
          stroke={border}
          strokeWidth={3}
        />
      )}
    </Svg>
  )
}

const styles = StyleSheet.create({
  card: {flexDirection: 'row', alignItems: 'center', gap: 14, padding: 14, borderRadius: radii.card},
  pressed: {opacity: 0.8, transform: [{scale: 0.99}]},
  tile: {width: 56, height: 56, borderRadius: radii.control, overflow: 'hidden'},
  words: {flex: 1, gap: 2},
})

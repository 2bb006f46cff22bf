/*
 * Draws a card for one fixed trip over a stylised road map, with an optional header above it.
 * TripStory reads the trip from featuredTrip and passes a single handler to both the header's
 * button and the card, so either press opens the same page. RouteDrawing paints the map from the
 * constants below, and the card lays a light shade and then its texts over it. Nothing is fetched,
 * and the drawing does not depend on the place names.
 */
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import Svg, {Circle, G, Path, Rect} from 'react-native-svg'
import {TextButton} from '@/shell/controls/text-button'
import {FittedText} from '@/shell/looks/fitted-text'
import {radii, type, typography, useAppTheme} from '@/shell/theme'

/**
 * Both the visible texts and the spoken label of the card are built from these values, so a change
 * here reaches the two together.
 */
const featuredTrip = {
  departureTime: '今天 16:30',
  seatsLeft: 2,
  origin: '昔阳县城',
  destination: '东冶头镇',
  services: '可搭人，也可顺路带小件',
  price: 15,
}

/** In a drawing of 360 by 210. */
const tripRoute = {
  start: {x: 25, y: 99},
  end: {x: 335, y: 82},
  path: 'M42 96 C56 87 65 90 76 78 C86 67 96 72 108 61 C120 49 132 54 143 64 C156 75 168 69 181 71 C199 73 207 87 221 94 C237 102 249 106 261 98 C276 92 289 96 301 96 C311 98 318 96 325 87',
}

/**
 * Three roads run across and six run down. They start at -10 and end at 370 or 220, outside the
 * 360 by 210 box, so no loose end is seen. The path text also serves as the React key, so no two
 * roads may have the same one.
 */
const roads: [path: string, color: string, width: number][] = [
  ['M-10 38 C80 18 140 62 200 44 S310 20 370 52', '#333633', 2.4],
  ['M-10 128 C70 150 130 112 210 134 S320 150 370 122', '#3C3F3C', 3],
  ['M-10 186 C90 168 150 200 220 182 S320 172 370 190', '#363936', 1.8],
  ['M32 -10 C48 50 18 110 44 150 S36 200 48 220', '#343734', 1.6],
  ['M92 -10 C76 44 108 96 88 140 S104 196 92 220', '#3A3D3A', 2.2],
  ['M150 -10 C168 40 138 98 160 138 S148 190 166 220', '#333633', 1.4],
  ['M214 -10 C198 52 232 92 212 146 S226 192 214 220', '#3C3F3C', 2.6],
  ['M272 -10 C290 46 260 104 282 142 S270 198 286 220', '#353835', 1.6],
  ['M330 -10 C314 48 344 90 326 148 S342 190 330 220', '#393C39', 2],
]

/**
 * Without the header its "全部" button goes too, and the card is then the one way to the tasks. The
 * ad label also narrows the copy to make room for itself.
 */
type TripStoryProps = {showHeader?: boolean; adLabel?: boolean}

/** A trip that somebody makes anyway, with room for a neighbour or a parcel. Leads to the jobs. */
export function TripStory({showHeader = true, adLabel = false}: TripStoryProps) {
  const router = useRouter()
  const {departureTime, seatsLeft, origin, destination, services, price} = featuredTrip
  // Shared by header and card, so that the two cannot drift apart.
  const openTasks = () => router.push('/tasks')
  // The order of the children is the order of the layers: map, shade, texts, badge. Moving the
  // drawing further down would cover the words.
  return (
    <View style={styles.story}>
      {showHeader && <Header onAll={openTasks} />}
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${departureTime}，${origin}到${destination}，余${seatsLeft}位`}
        onPress={openTasks}
        style={({pressed}) => [styles.card, pressed && styles.pressed]}
      >
        <RouteDrawing />
        <View style={styles.shade} />
        <View style={styles.top}>
          <Text style={styles.departure}>{departureTime}</Text>
          <Text style={styles.seats}>余 {seatsLeft} 位</Text>
        </View>
        <View style={[styles.copy, adLabel && styles.besideBadge]}>
          <FittedText smallest={0.78} style={styles.title}>
            {origin} → {destination}
          </FittedText>
          <Text numberOfLines={1} style={styles.meta}>
            {services} · ¥{price}
          </Text>
        </View>
        {adLabel && <Text style={styles.badge}>广告</Text>}
      </Pressable>
    </View>
  )
}

/**
 * Knows nothing of routing: the press is handed in by TripStory. The match percentage is fixed
 * text and is not worked out from the trip.
 */
function Header({onAll}: {onAll: () => void}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.header}>
      <View style={styles.headings}>
        <Text role="heading" style={[typography.sectionTitle, {color: colors.text}]}>
          顺路行程
        </Text>
        <Text style={[type(14), {color: colors.secondaryText}]}>路线匹配 92%</Text>
      </View>
      <TextButton label="全部" hitSlop={10} onPress={onAll} />
    </View>
  )
}

function RouteDrawing() {
  const {start, end, path} = tripRoute
  // Spread into both strokes of the route, so they follow the same line. The const assertion keeps
  // 'round' a literal type, which the cap and join props ask for.
  const route = {d: path, fill: 'none', strokeLinecap: 'round', strokeLinejoin: 'round'} as const
  // The box is stretched to the card without keeping its proportions, so circles turn slightly
  // oval on cards of another shape. The route is drawn twice: 7 wide in dark, then 3.4 in light,
  // which leaves a rim of 1.8 on each side. The discs come after it and cover its tip at the end
  // point. The arrow is moved by (335 - 8, 82 - 9), which puts its point (8, 9) on the end point,
  // and turns about that same point, so it stays centred.
  return (
    <View style={styles.drawing}>
      <Svg width="100%" height="100%" viewBox="0 0 360 210" preserveAspectRatio="none">
        <Rect width={360} height={210} fill="#252725" />
        {roads.map(([d, stroke, strokeWidth]) => (
          <Path key={d} d={d} fill="none" stroke={stroke} strokeWidth={strokeWidth} />
        ))}
        <Path {...route} stroke="rgba(5, 6, 6, 0.82)" strokeWidth={7} />
        <Path {...route} stroke="#F2F2F7" strokeWidth={3.4} />
        <Circle cx={start.x} cy={start.y} r={14} fill="#111312" />
        <Circle cx={start.x} cy={start.y} r={7.2} fill="#F7F7FA" />
        <Circle cx={start.x} cy={start.y} r={3.1} fill="#1F211F" />
        <Circle cx={end.x} cy={end.y} r={14} fill="#4B4E4C" />
        <Circle cx={end.x} cy={end.y} r={13} fill="rgba(255, 255, 255, 0.06)" />
        <G transform={`translate(${end.x - 8} ${end.y - 9}) rotate(55 8 9)`}>
          <Path
            d="M8 1 L14.6 16.4 L8.2 13.2 L3.1 17 L8 1 Z"
            fill="#F7F7FA"
            stroke="#F7F7FA"
            strokeWidth={1.4}
            strokeLinejoin="round"
            strokeLinecap="round"
          />
        </G>
      </Svg>
    </View>
  )
}

/**
 * What lies in the card is positioned absolutely and gives it no height, hence the minHeight. The
 * drawing lets touches through to the card. besideBadge comes after copy in the style array, so
 * its right of 72 replaces the 20 and long text stops short of the badge.
 */
const styles = StyleSheet.create({
  story: {gap: 11},
  header: {flexDirection: 'row', alignItems: 'center'},
  headings: {flex: 1},
  card: {
    minHeight: 196,
    borderRadius: 20,
    borderCurve: 'continuous',
    overflow: 'hidden',
    backgroundColor: '#252725',
  },
  pressed: {opacity: 0.86},
  drawing: {...StyleSheet.absoluteFill, pointerEvents: 'none'},
  shade: {...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.08)'},
  top: {
    position: 'absolute',
    top: 18,
    left: 20,
    right: 20,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  departure: {...type(14, '700'), color: '#F2F2F7', fontVariant: ['tabular-nums']},
  seats: {
    lineHeight: 29,
    paddingHorizontal: 12,
    borderRadius: radii.round,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
    color: '#1F211F',
    backgroundColor: '#F2F2F7',
  },
  copy: {position: 'absolute', left: 20, right: 20, bottom: 18, gap: 5},
  besideBadge: {right: 72},
  title: {...type(24, '700'), color: '#FAFAFC'},
  meta: {...type(13), color: 'rgba(255, 255, 255, 0.7)'},
  badge: {
    position: 'absolute',
    right: 12,
    bottom: 12,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 10,
    color: '#3A3C3A',
    backgroundColor: 'rgba(242, 242, 247, 0.86)',
  },
})

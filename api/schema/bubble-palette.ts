/*
 * Turns a stored text, either a palette's id or a six-digit hex colour, into the three stops of a
 * chat bubble. resolveBubblePalette searches the list first, then darkens a mixed colour until
 * white text can be read on it, and falls back to the first palette for anything else. The HSV
 * pair converts between the parts of a colour and its hex form, and contrastOf rests on the same
 * luminance as the darkening.
 */
import {type Channels, channelsOf, hexOf} from '@/api/schema/values/hex-color'

type Stops = readonly [string, string, string]
export type BubblePalette = {id?: string; name?: string; stops: Stops}

/**
 * The colour is its own id, so a stored hex finds this entry and skips the darkening of mixed
 * colours.
 */
const single = (color: string, name: string) => ({id: color, name, stops: [color, color, color] as Stops})
const gradient = (id: string, name: string, ...stops: Stops) => ({id, name, stops})

/** The palettes in the order of the picker. The first one stands in for every colour that cannot be read. */
export const CHAT_BUBBLE_COLORS = [
  gradient('blue', '浅青', '#C5F2F8', '#AFEAF3', '#98DFEA'),
  single('#173E76', '深蓝'),
  single('#0088FF', '亮蓝'),
  single('#34C759', '鲜绿'),
  single('#E9E9EB', '浅灰'),
  gradient('teal', '青绿', '#16B9AD', '#099C98', '#078384'),
  gradient('purple', '鸢紫', '#A17AF4', '#8960E3', '#7049CA'),
  gradient('rose', '玫瑰', '#ED7CA1', '#DA5D89', '#C54474'),
  gradient('orange', '暖橙', '#F2A04A', '#E48430', '#CF6922'),
  gradient('slate', '午夜蓝', '#344D79', '#263D65', '#1B2C4C'),
  gradient('pine', '松墨绿', '#267064', '#19594F', '#104239'),
  gradient('plum', '深梅紫', '#704575', '#59345F', '#432447'),
  gradient('wine', '酒红', '#963F59', '#7C2D46', '#602035'),
  gradient('coffee', '浓咖', '#79604F', '#614A3B', '#493629'),
  gradient('white', '白色', '#FFFFFF', '#F6F7F9', '#ECEFF3'),
  gradient('black', '黑色', '#292B30', '#17191D', '#08090B'),
  gradient('graphite', '石墨', '#555B66', '#404650', '#2D323B'),
] as const
const [fallback] = CHAT_BUBBLE_COLORS

const isHex = (text: string) => /^#[\da-f]{6}$/i.test(text)

export const isChatBubbleColor = (value: unknown): value is string =>
  typeof value === 'string' && (isHex(value) || CHAT_BUBBLE_COLORS.some(({id}) => id === value))

/** The single colours that are their own names. */
export const isReferenceBubbleColor = (color: string) =>
  CHAT_BUBBLE_COLORS.some(({id}) => id === color && isHex(id))

export const isGptBubbleColor = (color: string) => color.toUpperCase() === '#173E76'

const linear = (channel: number) => {
  const share = channel / 255
  return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4
}
const luminance = ([red, green, blue]: Channels) =>
  0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue)

/** From 1, where one can't be seen on the other, to 21. */
export function contrastOf(ink: string, ground: string) {
  // Sorting makes the order of the arguments irrelevant. White and black give 1.05 / 0.05 = 21.
  const [dark, light] = [ink, ground].map((hex) => luminance(channelsOf(hex)) + 0.05).sort((a, b) => a - b)
  return (light ?? 1) / (dark ?? 1)
}

/**
 * At this luminance white text has a contrast of 1.05 / 0.23, about 4.6.
 */
const DARK_ENOUGH_FOR_WHITE_TEXT = 0.18

/** What to draw for a palette's id or for a colour that the user mixed. */
export function resolveBubblePalette(colorOrId: string): BubblePalette {
  const known = CHAT_BUBBLE_COLORS.find(({id}) => id.toLowerCase() === colorOrId.toLowerCase())
  if (known) return known
  if (!isHex(colorOrId)) return fallback
  let channels = channelsOf(colorOrId)
  // Rounding down takes at least 1 from each channel above 0, so the loop ends. White goes 255,
  // 242, 229 and on to 119 (luminance about 0.184), then stops at 113 (about 0.165).
  while (luminance(channels) > DARK_ENOUGH_FOR_WHITE_TEXT)
    channels = channels.map((channel) => Math.floor(channel * 0.95)) as Channels
  const shade = (share: number) => hexOf(channels.map((channel) => channel * share))
  return {stops: [shade(1), shade(0.9), shade(0.8)]}
}

export const translucentBubbleColor = (hexColor: string, alpha: number) =>
  `rgba(${channelsOf(hexColor).join(',')},${alpha})`

/** Hue in degrees, saturation and value from 0 to 1. */
export function hsvToBubbleHex(hue: number, saturation: number, value: number) {
  // For 210, 0.5 and 0.8, chroma is 0.4 and side 0.2. The fourth sector gives 0, 0.2, 0.4, and
  // adding 0.4 to each makes 102, 153, 204, which is #6699cc.
  const chroma = value * saturation
  const side = chroma * (1 - Math.abs(((hue / 60) % 2) - 1))
  const sectors = [
    [chroma, side, 0],
    [side, chroma, 0],
    [0, chroma, side],
    [0, side, chroma],
    [side, 0, chroma],
    [chroma, 0, side],
  ]
  // Hue 360 would point past the last sector, so it takes the sixth, where side is 0 and the
  // result is the same red as at 0.
  const sector = sectors[Math.min(5, Math.floor(hue / 60))] ?? [0, 0, 0]
  return hexOf(sector.map((channel) => (channel + value - chroma) * 255))
}

/** The way back, for a colour in six digits. */
export function bubbleHexToHsv(hex: string) {
  const [red, green, blue] = channelsOf(hex).map((channel) => channel / 255) as Channels
  const value = Math.max(red, green, blue)
  const delta = value - Math.min(red, green, blue)
  const turn =
    value === red
      ? (green - blue) / delta
      : value === green
        ? (blue - red) / delta + 2
        : (red - green) / delta + 4
  // Greys have a delta of 0, which makes turn NaN, so their hue is set to 0. Adding 360 lifts a
  // negative angle: #e75b80 comes to about -16 degrees and ends as 344.
  return {hue: delta ? (turn * 60 + 360) % 360 : 0, saturation: value ? delta / value : 0, value}
}

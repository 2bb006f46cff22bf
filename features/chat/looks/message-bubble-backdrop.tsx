/*
 * Draws the surface behind a chat bubble's content, and a sample bubble for trying out looks.
 * MessageBubbleBackdrop joins the phone's stored look with its props, has bubbleFill turn them
 * into colours, then picks a drawing: a layered gradient for capsules, an SVG outline for
 * 'imessage', a plain rounded view for other shapes. Only the capsule uses the gradient; the other
 * two take the flat colour. The surfaces lie absolutely over their parent and let touches through,
 * so the parent has to get its size from its other content.
 */
import {LinearGradient} from 'expo-linear-gradient'
import {memo, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import Svg, {Path} from 'react-native-svg'
import {translucentBubbleColor} from '@/api/schema/bubble-palette'
import type {BubbleChoice} from '@/api/schema/bubble-style'
import type {ChatBackgroundSettings} from './use-chat-background'
import {bubbleFill} from './bubble-fill'
import {
  bubbleCorners,
  type BubbleShape,
  MESSAGE_BUBBLE_RADIUS,
  messageBody,
  receivedMessageForeground,
  sentMessageForeground,
} from './bubble-metrics'
import {useChatBubbleAppearance} from './use-chat-bubble-appearance'

type MessageBubbleBackdropProps = {
  /** One of the user's own. */
  mine?: boolean
  isDark: boolean
  /** A pill, whatever the shape. */
  capsule?: boolean
  shape?: BubbleShape
  /** Only the last bubble of a run has one. */
  showTail?: boolean
  previewColor?: string
  /** What somebody else chose for theirs. */
  bubbleColor?: string
  /** Black in the dark. */
  darkMaterial?: boolean
  /** One that is being tried. */
  wallpaper?: ChatBackgroundSettings['selected']
}

/** Fills its parent with the material that the user chose for bubbles. */
export const MessageBubbleBackdrop = memo(function MessageBubbleBackdrop({
  mine = false,
  isDark,
  capsule = false,
  shape = 'rounded',
  showTail = true,
  previewColor,
  bubbleColor,
  darkMaterial,
  wallpaper,
}: MessageBubbleBackdropProps) {
  // A wallpaper passed in replaces the stored one for this bubble alone: with 'clouds' passed and
  // 'default' stored, the sample can be glass while the chats stay solid.
  const {background, opacity, material} = useChatBubbleAppearance(wallpaper)
  // A previewColor alone doesn't make a bubble coloured: with mine false and no bubbleColor,
  // isColored is false although the colour is still handed over. If both colours are given,
  // bubbleColor wins.
  const fill = bubbleFill(
    {isColored: mine || !!bubbleColor, isDark, color: bubbleColor ?? previewColor, darkMaterial},
    {hasWallpaper: background !== 'default', opacity, material},
  )
  // Tested before the shape, so a capsule stays a pill without a tail even where the shape is
  // 'imessage'.
  if (capsule)
    return <CapsuleSurface {...fill} isSolid={material === 'solid'} isFrosted={material === 'frosted'} />
  if (shape === 'imessage') return <IMessageBubbleSurface mine={mine} color={fill.flat} showTail={showTail} />
  return <View style={[styles.layer, bubbleCorners(shape, mine), {backgroundColor: fill.flat}]} />
})

type CapsuleSurfaceProps = ReturnType<typeof bubbleFill> & {isSolid: boolean; isFrosted: boolean}

function CapsuleSurface(props: CapsuleSurfaceProps) {
  const {colors, stops, isDarkSurface, isTinted, isGlassy, isSolid, isFrosted} = props
  const white = (alpha: number) => `rgba(255,255,255,${alpha})`
  const halo = `0 3px 12px ${translucentBubbleColor(stops[1], 0.14)}, 0 1px 4px ${translucentBubbleColor(stops[2], 0.06)}`
  // The first match wins. A frosted bubble therefore has the same shadow on dark and light
  // surfaces, and a tint only counts on a light one.
  const surfaceShadow = isSolid
    ? undefined
    : isFrosted
      ? '0 2px 8px rgba(30,45,55,0.10)'
      : isDarkSurface
        ? `0 0 0 1px ${white(0.2)}, 0 1px 3px rgba(0,0,0,0.22)`
        : isTinted
          ? `0 0 0 1px ${white(0.78)}, 0 2px 5px rgba(78,150,165,0.16)`
          : `0 0 0 1px ${white(0.42)}, 0 1px 3px rgba(55,65,80,0.16)`
  // Frosted has no case of its own here; it gets the dark or light rim like anything else that
  // isn't solid.
  const rimShadow = isSolid
    ? undefined
    : isDarkSurface
      ? `0 0 0 1px ${white(0.1)}, 0 2px 8px rgba(0,0,0,0.16)`
      : `0 0 0 2px ${white(0.2)}, 0 2px 10px ${white(0.26)}`
  const rim = isDarkSurface ? (isSolid ? 0.2 : 0.3) : isSolid ? 0.35 : 0.58
  const glow = `inset 0 0 14px ${white(0.14)}, inset 0 -3px 12px ${translucentBubbleColor(stops[2], 0.08)}`
  // Later views cover earlier ones, so this order is the depth. The halo stands beside the
  // surface, not in it, because the surface clips its children and would cut off a shadow that
  // falls outside. The gradient's three locations need three colours to match.
  return (
    <>
      {isGlassy && <View style={[styles.layer, styles.pill, {boxShadow: halo}]} />}
      <View
        style={[
          styles.layer,
          styles.pill,
          styles.surface,
          {borderColor: white(isDarkSurface ? 0.28 : 0.72), boxShadow: surfaceShadow},
        ]}
      >
        {isGlassy && <View style={[styles.layer, {backgroundColor: white(0.08)}]} />}
        <LinearGradient
          colors={colors}
          locations={[0, 0.55, 1]}
          start={{x: 0, y: 0}}
          end={isGlassy ? {x: 0.65, y: 1} : isTinted ? {x: 0, y: 1} : {x: 1, y: 1}}
          style={styles.layer}
        />
        {isGlassy && <View style={[styles.layer, styles.pill, {boxShadow: glow}]} />}
        <View
          style={[styles.layer, styles.pill, {borderWidth: 1, borderColor: white(rim), boxShadow: rimShadow}]}
        />
      </View>
    </>
  )
}

type IMessageBubbleSurfaceProps = {mine: boolean; color: string; showTail: boolean}

/** A bubble whose tail reaches below it, towards its sender. */
export function IMessageBubbleSurface({mine, color, showTail}: IMessageBubbleSurfaceProps) {
  // Zero until the first layout. Nothing is drawn before that, as the path is built from real
  // measures.
  const [{width, height}, setSize] = useState({width: 0, height: 0})
  // The drawing is 1 wider than the layer on both sides and ends 8 below it. The style's offset of
  // -1 and the path's translation of 1 cancel out, so the path starts at the layer's corner. Being
  // centred sideways on the layer, it stays in place when mirrored.
  return (
    <View
      style={styles.layer}
      onLayout={({nativeEvent: {layout}}) => {
        // Each layout event brings a new object, so without the comparison an unchanged size would
        // render again.
        if (layout.width !== width || layout.height !== height) setSize(layout)
      }}
    >
      {width > 0 && height > 0 && (
        <Svg width={width + 2} height={height + 9} style={[styles.tailed, !mine && styles.mirrored]}>
          <Path d={tailedBubble(width, height, showTail)} transform="translate(1, 1)" fill={color} />
        </Svg>
      )}
    </View>
  )
}

/** How far a curve's handles reach to look like a quarter of a circle. */
const ROUND = 0.55228475

function tailedBubble(w: number, h: number, showTail: boolean) {
  // Half of each side is the limit, or the corners would run into each other: a bubble of 100 by
  // 30 gets a radius of 15 at most.
  const r = Math.min(MESSAGE_BUBBLE_RADIUS, w / 2, h / 2)
  const k = r * ROUND
  // The tail leaves the right side, dips to 7 below the bottom edge at 8 from the right, and is
  // back on that edge at 22 from the right. These lengths are fixed and don't shrink with the
  // radius.
  const senderCorner = showTail
    ? `C${w} ${h - 12} ${w - 3} ${h - 6} ${w - 8} ${h - 3} C${w - 12} ${h} ${w - 11} ${h + 3} ${w - 8} ${h + 7}` +
      ` C${w - 15} ${h + 5} ${w - 19} ${h + 1} ${w - 22} ${h} L${w - r} ${h}`
    : `C${w} ${h - r + k} ${w - r + k} ${h} ${w - r} ${h}`
  // Runs clockwise from the top left, with the sender's corner at the bottom right. Received
  // bubbles use the same path, mirrored by the caller.
  return (
    `M${r} 0 L${w - r} 0 C${w - r + k} 0 ${w} ${r - k} ${w} ${r} L${w} ${h - r} ${senderCorner}` +
    ` L${r} ${h} C${r - k} ${h} 0 ${h - r + k} 0 ${h - r} L0 ${r} C0 ${r - k} ${r - k} 0 ${r} 0 Z`
  )
}

type ChatBubblePreviewProps = {
  mine: boolean
  text: string
  isDark: boolean
  shape: BubbleShape
  color: string
  textColor?: BubbleChoice['bubbleTextColor']
  wallpaper?: ChatBackgroundSettings['selected']
}

/** A sample of a bubble, for those who choose how bubbles look. */
export function ChatBubblePreview({
  mine,
  text,
  isDark,
  shape,
  color,
  textColor = 'auto',
  wallpaper,
}: ChatBubblePreviewProps) {
  // The chosen text colour only counts for the user's own sample; a received one takes its ink
  // from isDark alone.
  const ink = mine
    ? sentMessageForeground({bubbleColor: color, bubbleTextColor: textColor}, isDark)
    : receivedMessageForeground(isDark)
  // The 'imessage' tail hangs below the box, so only that shape may overflow it.
  return (
    <View
      style={[
        styles.preview,
        bubbleCorners(shape, mine),
        {alignSelf: mine ? 'flex-end' : 'flex-start', overflow: shape === 'imessage' ? 'visible' : 'hidden'},
      ]}
    >
      <MessageBubbleBackdrop
        mine={mine}
        isDark={isDark}
        shape={shape}
        previewColor={color}
        wallpaper={wallpaper}
      />
      <Text style={[messageBody, {color: ink}]}>{text}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  layer: {...StyleSheet.absoluteFill, pointerEvents: 'none'},
  pill: {borderRadius: 999, borderCurve: 'continuous'},
  surface: {overflow: 'hidden', borderWidth: StyleSheet.hairlineWidth},
  tailed: {position: 'absolute', left: -1, top: -1},
  mirrored: {transform: [{scaleX: -1}]},
  preview: {
    maxWidth: '78%',
    minWidth: 44,
    minHeight: 44,
    paddingHorizontal: 16,
    paddingVertical: 10,
    marginBottom: 6,
  },
})

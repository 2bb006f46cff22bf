/*
 * Draws the menu of one message and closes it at a touch elsewhere. The message decides which
 * items are offered; their number, the window's width and the font scale then give the menu's
 * size, and messageMenuPosition turns that size and the bubble's rectangle into a place. Four
 * closing areas lie around the bubble and leave it uncovered. The menu keeps no open state of its
 * own: it asks through onClose, and whoever renders it has to take it away.
 */
import {useEffect, useRef} from 'react'
import {Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import Animated, {FadeIn} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import Svg, {Path} from 'react-native-svg'
import type {ChatMessage} from '@/api/schema/message'
import {isForwardable} from '@/features/messages/store/merge-messages'
import {useBackToClose} from '@/platform/screen/back'
import {awaitSecondTap} from '@/shell/controls/last-touch'
import type {Glyph} from '@/shell/icons/glyph'
import {
  Copy,
  CornerUpRight,
  FileText,
  Languages,
  ListChecks,
  Quote,
  Share2,
  Trash2,
} from '@/shell/icons/glyphs'
import {useAppTheme} from '@/shell/theme'
import {type Anchor, messageMenuPosition} from './message-menu-position'

export type Language = '中文' | '英文'

type MessageMenuActions = {
  onTranscribe: () => void
  onCopy: () => void
  onForward: () => void
  onDelete: () => void
  onQuote: () => void
  onSelect: () => void
  onTranslate: (language: Language) => void
  onShare: () => void
}

type Item = {label: string; Icon: Glyph; press: () => void}

function itemsFor(message: ChatMessage, actions: MessageMenuActions): Item[] {
  const {text, audioUri, callType, mergedMessages} = message
  // Blank text can still be copied and shared, but not translated, and neither can the text that
  // goes with a call.
  const hasWords = text.trim() !== '' && !callType
  // Whoever reads Chinese needs no translation into it.
  const language = /[\u3400-\u9fff]/.test(text) ? '英文' : '中文'
  // The order here is the order on the screen. Three items are offered for every message, so the
  // list is never empty and the number of columns, by which the width is divided later, is never
  // zero.
  const items: [isOffered: boolean, ...item: [string, Glyph, () => void]][] = [
    [!!audioUri, '转文字', FileText, actions.onTranscribe],
    [text !== '', '复制', Copy, actions.onCopy],
    [isForwardable(message) && !mergedMessages?.length, '转发', CornerUpRight, actions.onForward],
    [true, '删除', Trash2, actions.onDelete],
    [true, '引用', Quote, actions.onQuote],
    [true, '多选', ListChecks, actions.onSelect],
    [hasWords, '翻译', Languages, () => actions.onTranslate(language)],
    [text !== '', '分享', Share2, actions.onShare],
  ]
  return items.flatMap(([isOffered, label, Icon, press]) => (isOffered ? [{label, Icon, press}] : []))
}

const MOST_COLUMNS = 5
/**
 * Either one is enough for three columns: a window under 290, or letters enlarged beyond 1.3.
 */
const NARROW = {width: 290, fontScale: 1.3, columns: 3}
/**
 * Added to the top inset, so the menu is never placed higher than both together and the edge.
 */
const TITLE_BAR = 44
/** The message keeps this much room around it, so that its text can be selected. */
const CLEAR = 16
const CLOSING_DRAG = 12

type MessageMenuProps = MessageMenuActions & {message: ChatMessage; anchor: Anchor; onClose: () => void}

/**
 * What can be done with a message, in a small window that points at it. The message itself stays in reach. Whatever is
 * chosen closes it.
 */
export function MessageMenu({message, anchor, onClose, ...actions}: MessageMenuProps) {
  const window = useWindowDimensions()
  const {top, bottom} = useSafeAreaInsets()
  const {colors, isDark} = useAppTheme()
  useBackToClose(true, onClose)
  // It lay over other messages, which open at a tap.
  useEffect(() => awaitSecondTap, [])
  const items = itemsFor(message, actions)

  const isNarrow = window.width < NARROW.width || window.fontScale > NARROW.fontScale
  const columns = Math.min(items.length, isNarrow ? NARROW.columns : MOST_COLUMNS)
  // Eight items in a window of 390 make 5 columns: 5 * 58 + 8 = 298. A bubble wider than 250
  // widens the menu with it, up to 12 from each side of the window.
  const width = Math.min(window.width - 24, Math.max(columns * 58 + 8, anchor.width + 48))
  // A hair less than there is: a phone may add them up to more, and would begin a new row too early.
  const cell = {width: (width - 8.01) / columns, height: Math.max(64, 42 + 20 * window.fontScale)}
  // With a font scale of 1 a cell is 64 high, as 42 + 20 is less. Seven items in 5 columns take 2
  // rows, so 2 * 64 + 8 = 136; the 8 is the padding of 4 at both ends. The position is reckoned
  // from this height, so cells and padding must change together with it.
  const height = Math.ceil(items.length / columns) * cell.height + 8
  const place = messageMenuPosition(anchor, window, top + TITLE_BAR, bottom, height, width)
  const fill = isDark ? '#2C2C2F' : '#FFFFFF'

  return (
    <View style={styles.layer}>
      <Surroundings anchor={anchor} onClose={onClose} />
      <Animated.View
        aria-modal
        entering={FadeIn.duration(120)}
        style={[styles.menu, {left: place.left, top: place.top, width, height, backgroundColor: fill}]}
      >
        {items.map(({label, Icon, press}, index) => (
          <Pressable
            key={label}
            accessibilityRole="button"
            accessibilityLabel={label}
            onPress={() => {
              // Closing comes first, so it is asked for even if the action throws.
              onClose()
              press()
            }}
            style={({pressed}) => [
              styles.cell,
              cell,
              index >= columns && {
                borderTopWidth: StyleSheet.hairlineWidth,
                borderTopColor: colors.separator,
              },
              pressed && {backgroundColor: colors.separator},
            ]}
          >
            <Icon size={22} color={colors.text} />
            <Text numberOfLines={1} style={[styles.label, {color: colors.text}]}>
              {label}
            </Text>
          </Pressable>
        ))}
        <Svg
          width={18}
          height={8}
          style={[styles.arrow, {left: place.arrowLeft - 6}, place.above ? styles.below : styles.above]}
        >
          <Path d="M0 0 C4 0 6 7 9 7 C12 7 14 0 18 0 Z" fill={fill} />
        </Svg>
      </Animated.View>
    </View>
  )
}

/** Everything around the message closes the menu, also when the list is dragged there. */
function Surroundings({anchor, onClose}: {anchor: Anchor; onClose: () => void}) {
  const top = anchor.y - CLEAR
  const bottom = anchor.y + anchor.height + CLEAR
  // The strips at both sides are as high as the bubble and its margins. A bubble at y 400 with a
  // height of 60 gives 384 to 476. For one that begins above the window, top is negative and the
  // upper area shrinks to nothing.
  const beside = {top, height: bottom - top}
  const areas = [
    {top: 0, left: 0, right: 0, height: Math.max(0, top)},
    {top: bottom, left: 0, right: 0, bottom: 0},
    {...beside, left: 0, width: Math.max(0, anchor.x - CLEAR)},
    {...beside, left: anchor.x + anchor.width + CLEAR, right: 0},
  ]
  // The four areas keep their order, so the index will do as a key.
  return areas.map((area, index) => <ClosingArea key={index} area={area} onClose={onClose} />)
}

function ClosingArea({area, onClose}: {area: object; onClose: () => void}) {
  const start = useRef(0)
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="关闭消息操作和文字选择"
      onPress={onClose}
      onTouchStart={({nativeEvent}) => (start.current = nativeEvent.pageY)}
      onTouchMove={({nativeEvent}) => {
        // Only the way up or down from where the finger landed counts. Each further move beyond 12
        // calls again until the area is gone, so onClose must bear being called twice.
        if (Math.abs(nativeEvent.pageY - start.current) > CLOSING_DRAG) onClose()
      }}
      style={[styles.area, area]}
    />
  )
}

/**
 * The layer takes no touches itself, so those in the gap between the areas reach the message. The
 * arrow's styles name the side of the menu it stands on: "above" turns it over for a menu below
 * its bubble.
 */
const styles = StyleSheet.create({
  layer: {...StyleSheet.absoluteFill, pointerEvents: 'box-none', zIndex: 200},
  area: {position: 'absolute'},
  menu: {
    position: 'absolute',
    flexDirection: 'row',
    flexWrap: 'wrap',
    padding: 4,
    borderRadius: 8,
    boxShadow: '0 6px 24px rgba(8,12,20,0.22)',
  },
  cell: {alignItems: 'center', justifyContent: 'center', gap: 4},
  label: {fontSize: 11, lineHeight: 16},
  arrow: {position: 'absolute', pointerEvents: 'none'},
  below: {bottom: -7.5},
  above: {top: -7.5, transform: [{scaleY: -1}]},
})

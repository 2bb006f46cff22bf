/*
 * Draws the emoji panel: a tab bar, a grid of six columns, and delete and send buttons floating
 * over the grid's lower end. A pick goes to the owner's callback first and then into the stored
 * recent list, whose change comes back through the query and redraws the row above the
 * recommendations. Holding an emoji puts it into local state, which shows it enlarged until it is
 * released. The grid's fixed heights are used both for styling and for computing scroll positions,
 * so they have to change together.
 */
import {type ReactNode, type RefObject, useLayoutEffect, useRef, useState} from 'react'
import {FlatList, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {steadyRows, useSteadyRows} from '@/platform/screen/steady-rows'
import type {Glyph} from '@/shell/icons/glyph'
import {Clock3, Delete, Heart, Smile, Sprout, Tractor} from '@/shell/icons/glyphs'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {pressed as pressedStyle, radii, type, useAppTheme} from '@/shell/theme'
import {type EmojiActions, EmojiButton, LargeEmoji} from './emoji-button'
import {
  commonEmojis,
  cropEmojis,
  faceEmojis,
  farmEmojis,
  type FluentEmoji,
  getFluentEmoji,
} from './fluent-emojis'
import {addRecentEmoji, useRecentEmojis} from './recent-emojis'

/**
 * Keeps the order of the ids and drops those the table does not know, so a mistyped id leaves no
 * gap and raises no error.
 */
const rowsOf = (ids: string[]) => ids.map(getFluentEmoji).filter((emoji) => emoji !== undefined)

const recommendedEmojis = rowsOf([
  'grinning-face',
  'smiling-face-with-smiling-eyes',
  'face-with-tears-of-joy',
  'smiling-face-with-heart-eyes',
  'thinking-face',
  'loudly-crying-face',
  'pleading-face',
  'smiling-face-with-sunglasses',
  'thumbs-up',
  'red-heart',
  'party-popper',
  'sparkles',
  'fire',
  'hundred-points',
  'seedling',
  'ear-of-corn',
  'tractor',
])

/**
 * These stand before the common emoji in one tab. The grid uses the id as its key, so an id must
 * not be in both lists.
 */
const popularEmojis = rowsOf([
  'grinning-face',
  'face-with-tears-of-joy',
  'rolling-on-the-floor-laughing',
  'smiling-face-with-heart-eyes',
  'face-blowing-a-kiss',
  'thinking-face',
  'loudly-crying-face',
  'pleading-face',
  'smiling-face-with-sunglasses',
  'partying-face',
  'face-with-symbols-on-mouth',
  'smiling-face-with-hearts',
])

type Tab = {label: string; Icon: Glyph; emojis: readonly FluentEmoji[]}
/**
 * Tabs are compared by identity, here and in the tab bar. This object must therefore be the same
 * one that stands in the list of tabs, not a copy with equal fields.
 */
const home: Tab = {label: '最近与推荐', Icon: Clock3, emojis: recommendedEmojis}
const tabs: Tab[] = [
  home,
  {label: '全部笑脸', Icon: Smile, emojis: faceEmojis},
  {label: '常用表达', Icon: Heart, emojis: [...popularEmojis, ...commonEmojis]},
  {label: '农作物', Icon: Sprout, emojis: cropEmojis},
  {label: '农机农活', Icon: Tractor, emojis: farmEmojis},
]

/** Without what its owner has beneath it. */
export const PICKER_HEIGHT = 318
const COLUMNS = 6
/**
 * Both the height of a cell and the step by which the grid computes its offsets: row 3 begins at 3
 * × 68 = 204. A cell of another height would make the list scroll to wrong places and leave
 * blanks.
 */
const ROW_HEIGHT = 68
/**
 * Together with the height of the recent row this makes the 116 points that the home header
 * reports as its changing part.
 */
const TITLE_HEIGHT = 40
const RECENT_HEIGHT = 76

type FluentEmojiPickerProps = {
  /** Space at the bottom that belongs to the system. */
  bottomInset: number
  /**
   * Replaces the whole height, the bottom inset included. Left out, an inset of 34 gives 318 + 34
   * = 352.
   */
  height?: number
  canDelete: boolean
  canSend: boolean
  onDelete: () => void
  onSelect: (emojiId: string) => void
  onSend: () => void
}

/** Stands in place of the keyboard. It inserts nothing itself: the owner of the text does. */
export function FluentEmojiPicker(props: FluentEmojiPickerProps) {
  const {bottomInset, canDelete, canSend, onDelete, onSelect, onSend} = props
  const {colors, isDark} = useAppTheme()
  // Holds the tab object itself, so the choice survives redrawing but starts at home again when
  // the panel is mounted anew.
  const [tab, setTab] = useState(home)
  // The emoji being held down, shown enlarged over the panel; undefined while none is.
  const [pressed, setPressed] = useState<FluentEmoji>()
  // Undefined while loading, but an empty list for someone who has picked nothing. The empty list
  // is truthy, so the grid still appears for them.
  const recent = useRecentEmojis()
  const grid = useRef<FlatList>(null)
  const height = props.height ?? PICKER_HEIGHT + bottomInset
  // Keeps at least 10 points below the buttons on devices without an inset. The buttons end 14 +
  // 48 = 62 above this line and the list is padded by 76, so its last row can scroll clear of
  // them.
  const bottom = Math.max(bottomInset, 10)
  // Its owner has another one for each text, for which all emoji would be drawn anew.
  const latest = useRef(onSelect)
  // Runs after every commit and has no dependency list on purpose: a press then reaches the newest
  // callback, although the handler reads it through a ref that stays the same.
  useLayoutEffect(() => {
    latest.current = onSelect
  })

  const buttonProps = {
    // The text changes at once; saving the pick is not waited for.
    onSelect: (id: string) => {
      latest.current(id)
      void addRecentEmoji(id)
    },
    onHold: setPressed,
    // Clears the preview only if it still shows the released emoji. When a second finger has
    // already held another one, the late release of the first must not hide it.
    onRelease: (emoji: FluentEmoji) => setPressed((current) => (current === emoji ? undefined : current)),
  }

  // Only the home tab has a header inside the list, and its height changes, so it gets no computed
  // layout. The other tabs put their title above the list, which lets row offsets start at 0. With
  // several columns the index given to the layout function counts rows, not emoji. The strip of
  // buttons lets touches through between them, so emoji behind it can still be pressed.
  return (
    <View
      style={[
        styles.panel,
        {height, borderTopColor: colors.separator, backgroundColor: isDark ? colors.elevated : '#F3F4F6'},
      ]}
    >
      <TabBar selected={tab} onSelect={setTab} />
      {tab !== home && <SectionTitle title={tab.label} count={tab.emojis.length} />}
      {/* What comes above the emoji later would move them from under the finger. */}
      {recent && (
        <FlatList
          ref={grid}
          {...steadyRows}
          // Another tab begins at its top.
          key={tab.label}
          data={tab.emojis}
          keyExtractor={({id}) => id}
          renderItem={({item}) => <EmojiButton emoji={item} style={styles.cell} {...buttonProps} />}
          numColumns={COLUMNS}
          ListHeaderComponent={
            tab === home ? <HomeHeader grid={grid} recent={rowsOf(recent)} {...buttonProps} /> : null
          }
          getItemLayout={
            tab === home
              ? undefined
              : (_, row) => ({length: ROW_HEIGHT, offset: row * ROW_HEIGHT, index: row})
          }
          initialNumToRender={4}
          maxToRenderPerBatch={4}
          windowSize={5}
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
          style={styles.column}
          contentContainerStyle={{paddingBottom: bottom + 76}}
        />
      )}
      <View pointerEvents="box-none" style={[styles.column, styles.actions, {bottom: bottom + 14}]}>
        <ActionButton
          label="删除一个字符"
          width={62}
          disabled={!canDelete}
          onPress={onDelete}
          fill={isDark ? '#3A3A3CD9' : '#FFFFFFD9'}
        >
          <Delete size={23} color={canDelete ? colors.text : colors.tertiaryText} />
        </ActionButton>
        <ActionButton
          label="发送"
          width={76}
          disabled={!canSend}
          onPress={onSend}
          fill={sendFill[isDark ? 'dark' : 'light'][canSend ? 'enabled' : 'disabled']}
        >
          <Text style={[styles.send, {color: canSend ? colors.background : colors.secondaryText}]}>发送</Text>
        </ActionButton>
      </View>
      {pressed && <LargeEmoji key={pressed.id} emoji={pressed} />}
    </View>
  )
}

/**
 * The last two hex digits are the opacity: D9 is 217 of 255, about 85 %, and 1F is 31 of 255,
 * about 12 %.
 */
const sendFill = {
  light: {enabled: '#111827D9', disabled: '#FFFFFFD9'},
  dark: {enabled: '#FFFFFFD9', disabled: '#FFFFFF1F'},
}

/**
 * Keeps no state of its own: the panel owns the selected tab. The tabs spread over the width when
 * there is room and scroll when there is not.
 */
function TabBar({selected, onSelect}: {selected: Tab; onSelect: (tab: Tab) => void}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.column, styles.tabBar]}>
      <ScrollView
        horizontal
        accessibilityRole="tablist"
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.tabs}
      >
        {tabs.map((tab) => (
          <Pressable
            key={tab.label}
            accessibilityRole="tab"
            accessibilityLabel={tab.label}
            aria-selected={tab === selected}
            onPress={() => onSelect(tab)}
            style={({pressed}) => [
              styles.tab,
              tab === selected && {backgroundColor: colors.background},
              pressed && pressedStyle,
            ]}
          >
            <tab.Icon size={23} color={tab === selected ? colors.text : colors.secondaryText} />
          </Pressable>
        ))}
      </ScrollView>
    </View>
  )
}

/**
 * Has a fixed height, because the home header's height is calculated and not measured.
 */
function SectionTitle({title, count}: {title: string; count: number}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.column, styles.sectionTitle]}>
      <Text role="heading" style={[type(13, '700'), {color: colors.secondaryText}]}>
        {title}
      </Text>
      <Text style={[styles.count, {color: colors.tertiaryText}]}>{count}</Text>
    </View>
  )
}

/**
 * The list's ref is passed down because the header, drawn inside that list, is what knows when the
 * height above the recommendations changes.
 */
type HomeHeaderProps = EmojiActions & {grid: RefObject<FlatList | null>; recent: FluentEmoji[]}

function HomeHeader({grid, recent, ...actions}: HomeHeaderProps) {
  // The height standing above the recommendations: 0 without recent emoji, otherwise 40 + 76 =
  // 116. The first pick turns 0 into 116 while the grid is on screen. Anything added to the recent
  // block has to be added here too.
  useSteadyRows(grid, recent.length && TITLE_HEIGHT + RECENT_HEIGHT)
  return (
    <>
      {recent.length > 0 && (
        <>
          <SectionTitle title="最近使用" count={recent.length} />
          <ScrollView
            horizontal
            keyboardShouldPersistTaps="handled"
            showsHorizontalScrollIndicator={false}
            style={styles.recent}
          >
            {recent.map((emoji) => (
              <EmojiButton key={emoji.id} emoji={emoji} style={styles.recentCell} {...actions} />
            ))}
          </ScrollView>
        </>
      )}
      <SectionTitle title="推荐" count={recommendedEmojis.length} />
    </>
  )
}

type ActionButtonProps = {
  label: string
  /**
   * Set by the caller for each label; the height is the same 48 for both buttons.
   */
  width: number
  /** Almost opaque, since an emoji shines through the glass. */
  fill: string
  disabled: boolean
  onPress: () => void
  children: ReactNode
}

/**
 * The fill is painted on a view inside the glass, so the glass gives the shape and the fill the
 * contrast. Shrinking on press affects both, as it is applied to the pressable around them.
 */
function ActionButton({label, width, fill, disabled, onPress, children}: ActionButtonProps) {
  const {isDark} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      disabled={disabled}
      onPress={onPress}
      style={({pressed}) => pressed && styles.pressedAction}
    >
      <GlassSurface
        interactive
        isDark={isDark}
        intensity={72}
        blurTint="systemMaterial"
        style={[styles.glass, {width}]}
      >
        <View style={[styles.action, {backgroundColor: fill}]}>{children}</View>
      </GlassSurface>
    </Pressable>
  )
}

/**
 * The heights of cells, titles and the recent row come from the constants above, which the layout
 * calculations read as well. Tabs, grid and buttons share one centred column of at most 620
 * points, which keeps them aligned on wide screens.
 */
const styles = StyleSheet.create({
  panel: {borderTopWidth: StyleSheet.hairlineWidth},
  column: {width: '100%', maxWidth: 620, alignSelf: 'center'},
  tabBar: {height: 72},
  tabs: {flexGrow: 1, alignItems: 'center', justifyContent: 'space-around'},
  tab: {width: 52, height: 44, borderRadius: radii.control, alignItems: 'center', justifyContent: 'center'},
  sectionTitle: {
    height: TITLE_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 16,
  },
  count: {...type(12, '600'), fontVariant: ['tabular-nums']},
  cell: {width: `${100 / COLUMNS}%`, height: ROW_HEIGHT},
  recent: {height: RECENT_HEIGHT},
  recentCell: {width: 76, height: RECENT_HEIGHT},
  actions: {
    position: 'absolute',
    flexDirection: 'row',
    justifyContent: 'flex-end',
    gap: 14,
    paddingHorizontal: 16,
  },
  glass: {height: 48, borderRadius: 24},
  action: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  pressedAction: {transform: [{scale: 0.94}]},
  send: type(14, '700'),
})

/*
 * Shows the colour of the user's own bubbles in a settings row and opens a sheet to change it.
 * Bubble colour and text colour go to the account through save; the opacity goes to the settings
 * store that the other looks use. A tap on a sample or a text colour is saved at once, while a
 * self-mixed colour stays a local draft until its button is pressed. Both ways end in the same
 * function, which refuses to write until the saved style is loaded and no other save is running.
 */
import {useQuery} from '@tanstack/react-query'
import {LinearGradient} from 'expo-linear-gradient'
import {type ReactNode, useRef, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {
  bubbleHexToHsv,
  CHAT_BUBBLE_COLORS,
  hsvToBubbleHex,
  isGptBubbleColor,
  resolveBubblePalette,
} from '@/api/schema/bubble-palette'
import type {BubbleChoice} from '@/api/schema/bubble-style'
import {useAuth} from '@/api/session'
import {Button} from '@/shell/controls/button'
import {chosen} from '@/shell/controls/chosen'
import {onceATap} from '@/shell/controls/last-touch'
import {Slider} from '@/shell/controls/slider'
import {pageColumn} from '@/shell/pages/page-column'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {tellFailure} from '@/shell/windows/dialog'
import {BUBBLE_TEXT_COLORS, sentMessageForeground} from './bubble-metrics'
import {myBubbleStyleQuery, useBubbleStyles, useMyBubbleStyle} from './bubble-styles-store'
import {ChatPreview} from './chat-preview'
import {ColorPlane, type Hsv} from './color-plane'
import {LookSheet} from './look-sheet'
import {MessageBubbleBackdrop} from './message-bubble-backdrop'
import {SettingRow} from './setting-row'
import {bubbleLookOf, tellUnkept, useChatBackground} from './use-chat-background'

/**
 * Red, yellow, green, cyan, blue and magenta lie 60 degrees apart, and red comes twice because hue
 * is a circle. So the strip matches the slider over it: hue 120 is a third of the way along, where
 * green is.
 */
const RAINBOW = ['#FF0000', '#FFFF00', '#00FF00', '#00FFFF', '#0000FF', '#FF00FF', '#FF0000'] as const
/**
 * Fills the last tile as long as the user has no mixed colour; afterwards that tile shows the
 * mixed one.
 */
const MORE_COLORS = ['#E75B80', '#9B65D5', '#288FCA', '#219B85'] as const

/**
 * Gives undefined for a colour that isn't in the list, which is how the settings row comes to say
 * '自定义' instead of a name.
 */
const paletteOf = (color: string) => CHAT_BUBBLE_COLORS.find(({id}) => id === color)
/**
 * A hex value counts as mixed only if no listed palette has it as its id, so one colour can't be
 * ticked both in the grid and on the last tile.
 */
const isMixed = (color: string) => color.startsWith('#') && !paletteOf(color)
/**
 * A hex colour stands for itself; an id such as 'white' is looked up and gives the first colour of
 * its gradient. The mixer and the dot in the row both need one single colour, not a gradient.
 */
const firstStop = (color: string) => (color.startsWith('#') ? color : resolveBubblePalette(color).stops[0])

/** Shows the colour of the user's bubbles and leads to the choice of another one. */
export function ChatBubbleColorPickerAction() {
  const {colors} = useAppTheme()
  const {bubbleColor} = useMyBubbleStyle()
  const [open, setOpen] = useState(false)
  return (
    <>
      <SettingRow label="气泡颜色" onPress={() => setOpen(true)}>
        <View
          style={[styles.dot, {backgroundColor: firstStop(bubbleColor), borderColor: colors.separator}]}
        />
        <Text style={[type(15), {color: colors.secondaryText}]}>
          {paletteOf(bubbleColor)?.name ?? '自定义'}
        </Text>
      </SettingRow>
      <ChatBubbleColorModal visible={open} onClose={() => setOpen(false)} />
    </>
  )
}

type ChatBubbleColorModalProps = {visible: boolean; onClose: () => void}

/**
 * Closing unmounts the picker, and an unsaved draft goes with it. The next opening starts from the
 * saved colour again, with the mixer shut.
 */
export const ChatBubbleColorModal = ({visible, onClose}: ChatBubbleColorModalProps) =>
  visible ? <ChatBubbleColorPicker onClose={onClose} /> : null

/** The colours that everybody sees on the user's messages. How clear bubbles are is this phone's own affair. */
function ChatBubbleColorPicker({onClose}: {onClose: () => void}) {
  const {colors, isDark} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const userId = useAuth(({user}) => user?.id ?? '')
  const {save, saving} = useBubbleStyles()
  const current = useMyBubbleStyle()
  // The opacity is no part of what the account keeps, so its slider also works while the style is
  // loading or being saved. It runs from 0.25 to 1, shown as 25% to 100%, and is stored when the
  // finger lets go.
  const {opacity} = bubbleLookOf(useChatBackground())
  const setBubbleOpacity = useChatBackground((settings) => settings.setBubbleOpacity)
  // Draft and switch in one: undefined means that the mixer is shut, a value means that it is open
  // at that colour.
  const [mix, setMix] = useState<Hsv>()
  const list = useRef<ScrollView>(null)

  // Only the state of the loading is read here; the style itself comes from useMyBubbleStyle.
  const {isFetching, isError, refetch} = useQuery(myBubbleStyleQuery(userId))
  // A save writes both colours, so a choice made before the saved style is known could put an
  // outdated value back into the other field. A refetch in the background therefore blocks the
  // choices as well.
  const isReady = !isFetching && !isError && !saving

  // Sends the whole style with the changes spread last, so that they win. With 'white' and 'auto'
  // saved, {bubbleColor: 'black'} sends 'black' and 'auto'. Failures are reported in here, which
  // is why callers can drop the promise with void.
  async function choose(changes: Partial<BubbleChoice>) {
    // The waiting style already keeps touches off the choices. This check covers calls that arrive
    // by another path, such as the retry of a press while a save is under way.
    if (!isReady) return
    try {
      const {bubbleColor, bubbleTextColor} = current
      await save({bubbleColor, bubbleTextColor, ...changes})
      // Reached only when the save went through. After a failure the draft and the open mixer
      // stay, so the user can press the button again without mixing anew. A saved text colour
      // shuts the mixer too.
      setMix(undefined)
    } catch (error) {
      tellFailure('无法保存气泡样式', error, '请检查网络后重试。')
    }
  }

  // Undefined exactly when there is no draft, so the preview below falls back to the saved colour.
  const mixed = mix && hsvToBubbleHex(mix.hue, mix.saturation, mix.value)
  // Feeds the preview and the note on the opaque colour. Both follow the draft while it is being
  // mixed, before anything is saved.
  const color = mixed ?? current.bubbleColor
  function openMixer() {
    // Starts from what the user has now. Of a gradient only the first stop is taken, since the
    // mixer holds one colour.
    setMix(bubbleHexToHsv(firstStop(current.bubbleColor)))
    // The mixer appears above the grid whose last tile opens it, so the list has to go back up.
    // Waiting for a frame lets the mixer be rendered first, and the optional call covers a sheet
    // closed in between.
    requestAnimationFrame(() => list.current?.scrollTo({y: 0, animated: true}))
  }

  // Preview, opacity and status stand outside the ScrollView and stay in view while the choices
  // scroll. The close label turns to '取消' during mixing because closing then discards the draft.
  // The retry button gives way to the loading text as soon as a refetch runs.
  return (
    <LookSheet title="气泡颜色" closeLabel={mix ? '取消' : '完成'} onClose={onClose}>
      <View style={styles.top}>
        <ChatPreview received="换个颜色，换个心情" sent="就用这个颜色，聊聊吧" style={{bubbleColor: color}} />
        <View style={styles.opacity}>
          <Text style={[type(15, '600'), {color: colors.text}]}>气泡透明度</Text>
          <Slider
            accessibilityLabel="气泡透明度"
            minimumValue={0.25}
            maximumValue={1}
            value={opacity}
            onSlidingComplete={(value) => void setBubbleOpacity(value).catch(tellUnkept)}
            style={styles.slider}
          />
          <Text style={[type(15), styles.percent, {color: colors.secondaryText}]}>
            {Math.round(opacity * 100)}%
          </Text>
        </View>
        {isGptBubbleColor(color) && (
          <Text style={[type(13), {color: colors.secondaryText}]}>
            深蓝采用不透明纯色，不受透明度和材质影响。
          </Text>
        )}
        {isError && !isFetching ? (
          <Button soft label="样式加载失败，点击重试" onPress={() => void refetch()} />
        ) : (
          !isReady && (
            <Text accessibilityLiveRegion="polite" style={[type(13), {color: colors.secondaryText}]}>
              {saving ? '正在同步…' : '正在加载…'}
            </Text>
          )
        )}
      </View>

      <ScrollView
        ref={list}
        style={[styles.list, {borderTopColor: colors.separator}]}
        contentContainerStyle={[styles.content, {paddingBottom: Math.max(24, bottom)}]}
      >
        <View style={[styles.choices, !isReady && styles.waiting]}>
          <Text role="heading" style={[type(16, '700'), {color: colors.text}]}>
            发送文字颜色
          </Text>
          <View accessibilityRole="radiogroup" style={styles.modes}>
            {BUBBLE_TEXT_COLORS.map(({id, name}) => {
              // Compares with the saved style and not with the last tap, so the tick doesn't move
              // when a save fails.
              const isChosen = id === current.bubbleTextColor
              return (
                <Pressable
                  key={id}
                  accessibilityRole="radio"
                  accessibilityLabel={`文字颜色：${name}`}
                  aria-checked={isChosen}
                  onPress={() => void choose({bubbleTextColor: id})}
                  style={({pressed}) => [
                    styles.mode,
                    {borderColor: isChosen ? colors.tint : colors.separator},
                    pressed && underFinger,
                  ]}
                >
                  <Text style={[type(16, '600'), {color: colors.text}]}>
                    {name}
                    {isChosen && ' ✓'}
                  </Text>
                </Pressable>
              )
            })}
          </View>
          <Text style={[type(13), {color: colors.secondaryText}]}>
            自动：浅青、白色和浅灰用深色字，其他气泡用白字。
          </Text>

          {mix && mixed && (
            <View style={styles.mixer}>
              <Text style={[type(14), {color: colors.secondaryText}]}>
                拖动色盘选择颜色，再调整色相。浅色会自动加深，让白字更清楚。
              </Text>
              <ColorPlane color={mix} onChange={(changes) => setMix({...mix, ...changes})} />
              <View style={styles.hue}>
                <LinearGradient
                  colors={RAINBOW}
                  start={{x: 0, y: 0}}
                  end={{x: 1, y: 0}}
                  style={styles.rainbow}
                />
                <Slider
                  accessibilityLabel="色相"
                  minimumValue={0}
                  maximumValue={359}
                  value={mix.hue}
                  minimumTrackTintColor="transparent"
                  maximumTrackTintColor="transparent"
                  onValueChange={(hue) => setMix({...mix, hue})}
                />
              </View>
              <Text style={[type(15), {color: colors.text}]}>
                气泡颜色 {resolveBubblePalette(mixed).stops[0].toUpperCase()}
              </Text>
              <Button label="使用这个颜色" busy={saving} onPress={() => void choose({bubbleColor: mixed})} />
            </View>
          )}

          <Text style={[type(13), {color: colors.secondaryText}]}>
            点选后同步到账号，所有聊天中的新旧消息都会使用当前样式，对方也能看到。
          </Text>
          <View style={styles.grid}>
            {CHAT_BUBBLE_COLORS.map(({id, name, stops}) => {
              // While the mixer is open no palette is ticked; the last tile is marked instead, and
              // another tap on it drops the draft and brings this tick back.
              const isChosen = id === current.bubbleColor && !mix
              // The ink is worked out for the text colour 'auto', whatever the user has chosen, so
              // the samples look the same in every text mode. White and black are drawn by the
              // real bubble backdrop, the others as a plain gradient.
              return (
                <ColorTile
                  key={id}
                  name={name}
                  label={`${name}气泡`}
                  isChosen={isChosen}
                  sign={isChosen ? '✓' : 'Aa'}
                  ink={sentMessageForeground({bubbleColor: id, bubbleTextColor: 'auto'}, isDark)}
                  onPress={() => void choose({bubbleColor: id})}
                >
                  {id === 'white' || id === 'black' ? (
                    <MessageBubbleBackdrop mine isDark={isDark} shape="compact" previewColor={id} />
                  ) : (
                    <LinearGradient colors={stops} style={StyleSheet.absoluteFill} />
                  )}
                </ColorTile>
              )
            })}
            <ColorTile
              name="更多颜色"
              label="更多颜色"
              isChosen={!!mix || isMixed(current.bubbleColor)}
              expanded={!!mix}
              sign={isMixed(current.bubbleColor) && !mix ? '✓' : '+'}
              ink="#FFFFFF"
              onPress={() => (mix ? setMix(undefined) : openMixer())}
            >
              <LinearGradient
                colors={
                  isMixed(current.bubbleColor) ? resolveBubblePalette(current.bubbleColor).stops : MORE_COLORS
                }
                start={{x: 0, y: 0}}
                end={{x: 1, y: 1}}
                style={StyleSheet.absoluteFill}
              />
            </ColorTile>
          </View>
        </View>
      </ScrollView>
    </LookSheet>
  )
}

type ColorTileProps = {
  name: string
  /**
   * Read out in place of the visible name, for example '…气泡' after the colour's name.
   */
  label: string
  isChosen: boolean
  /**
   * Left out for plain colours, so that only the tile that opens the mixer is announced as
   * expandable.
   */
  expanded?: boolean
  sign: string
  /**
   * Has to be readable on the children, because the sign is drawn over them.
   */
  ink: string
  onPress: () => void
  /** Fills the sample. */
  children: ReactNode
}

/**
 * The children come before the sign and so lie beneath it; they must fill the sample absolutely,
 * or they would push the sign aside. The sample's overflow cuts them to its round corners.
 */
function ColorTile({name, label, isChosen, expanded, sign, ink, onPress, children}: ColorTileProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      {...chosen(isChosen)}
      aria-expanded={expanded}
      onPress={onceATap(onPress)}
      style={({pressed}) => [
        styles.tile,
        {borderColor: isChosen ? colors.tint : colors.separator},
        pressed && underFinger,
      ]}
    >
      <View style={styles.sample}>
        {children}
        <Text style={[type(17, '700'), {color: ink}]}>{sign}</Text>
      </View>
      <Text numberOfLines={1} style={[type(14, '600'), {color: colors.text}]}>
        {name}
      </Text>
    </Pressable>
  )
}

/**
 * Three tiles need 90% of the width plus two gaps of 10: on 328 that is 295 + 20 = 315, and
 * growing takes up the rest. A fourth would pass 100% and wraps. The rainbow is laid behind the
 * hue slider, whose tracks are transparent so that it shows through.
 */
const styles = StyleSheet.create({
  dot: {width: 24, height: 24, borderRadius: 12, borderWidth: StyleSheet.hairlineWidth},
  top: {...pageColumn, paddingHorizontal: 16, paddingBottom: 10, gap: 6},
  opacity: {flexDirection: 'row', alignItems: 'center', gap: 10},
  slider: {flex: 1},
  percent: {minWidth: 44, textAlign: 'right', fontVariant: ['tabular-nums']},
  list: {flex: 1, borderTopWidth: StyleSheet.hairlineWidth},
  content: {...pageColumn, paddingHorizontal: 16, paddingTop: 14},
  choices: {gap: 12},
  waiting: {pointerEvents: 'none', opacity: 0.55},
  modes: {flexDirection: 'row', gap: 10},
  mode: {
    flex: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: radii.control,
  },
  mixer: {gap: 12},
  hue: {justifyContent: 'center'},
  rainbow: {position: 'absolute', left: 8, right: 8, height: 12, borderRadius: 6},
  grid: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  // Three stand side by side.
  tile: {
    flexBasis: '30%',
    flexGrow: 1,
    alignItems: 'center',
    gap: 6,
    padding: 6,
    paddingBottom: 8,
    borderWidth: 1.5,
    borderRadius: radii.control,
  },
  sample: {
    width: '100%',
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 9,
    overflow: 'hidden',
  },
})

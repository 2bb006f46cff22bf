import {type ComponentProps, memo, type ReactNode} from 'react'
import {
  type DimensionValue,
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'
import {GestureDetector} from 'react-native-gesture-handler'
import Animated from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {KeyboardAvoidingView, useIsKeyboardOpen} from '@/platform/screen/keyboard'
import {PullScroll} from '@/platform/screen/pull-scroll'
import {IconButton} from '@/shell/controls/icon-button'
import {NavArrowLeft, X} from '@/shell/icons/glyphs'
import {useLargeType} from '@/shell/looks/use-large-type'
import {useLowWindow} from '@/shell/looks/use-low-window'
import {pageColumn} from '@/shell/pages/page-column'
import {radii, useAppTheme} from '@/shell/theme'
import {SheetHead} from './sheet-head'
import {type SheetEntrance, type SheetMotion, useSheetMotion} from './use-sheet-motion'
import {Window} from './window'

type SheetProps = SheetContentProps & {
  open: boolean
  /** What a screen reader calls it; without it that is its title. */
  label?: string
  /** Exactly this high. Without it the sheet is as high as its content. */
  height?: DimensionValue
  shade?: string
  /** A tap beside the sheet closes it. */
  closesOutside?: boolean
  outsideLabel?: string
  /** It can be dragged down to close it. */
  draggable?: boolean
  entrance?: SheetEntrance
  onShow?: () => void
  style?: StyleProp<ViewStyle>
}

/** A panel that rises from the bottom edge over the dimmed page, and makes room for the keyboard. */
export function Sheet({open, onShow, label, entrance = 'slide', ...props}: SheetProps) {
  const motion = useSheetMotion(open, entrance, props.onClose)
  return (
    <Window
      open={open}
      leaving={motion.leaving}
      animationType={entrance === 'fade' ? 'fade' : 'none'}
      onClose={props.onClose}
      onShow={onShow}
      aria-label={label ?? props.title}
    >
      <AsLastOpen open={open}>
        <Panel {...props} motion={motion} />
      </AsLastOpen>
    </Window>
  )
}

/** Often an owner closes a sheet by dropping what it was about. It is still to be seen until the sheet has gone. */
const AsLastOpen = memo(
  function AsLastOpen({children}: {open: boolean; children: ReactNode}) {
    return children
  },
  (_, next) => !next.open,
)

/** Leaves a finger enough of the page above to close it there. Large letters need that room themselves. */
const HIGHEST = 0.88

type PanelProps = Omit<SheetProps, 'open' | 'onShow' | 'label' | 'entrance'> & {
  motion: SheetMotion
}

function Panel({
  height,
  shade = 'rgba(0, 0, 0, 0.42)',
  closesOutside = true,
  outsideLabel = '关闭弹层',
  draggable = false,
  style,
  motion,
  ...content
}: PanelProps) {
  const {colors, isDark} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const window = useWindowDimensions()
  const isLarge = useLargeType()
  const maxHeight = height === undefined && !isLarge ? HIGHEST * window.height : undefined
  return (
    <KeyboardAvoidingView behavior="padding" style={[styles.window, {paddingTop: top + 12}]}>
      <Animated.View style={[StyleSheet.absoluteFill, {backgroundColor: shade}, motion.shade]}>
        {closesOutside && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={outsideLabel}
            onPress={content.onClose}
            style={StyleSheet.absoluteFill}
          />
        )}
      </Animated.View>
      <Animated.View
        accessibilityViewIsModal
        onLayout={motion.measure}
        style={[
          styles.panel,
          {height, maxHeight, backgroundColor: colors.elevated, paddingBottom: Math.max(16, bottom)},
          // Black on a dimmed black page would have no edge.
          isDark && {borderTopWidth: 1, borderColor: colors.separator},
          style,
          motion.panel,
        ]}
      >
        <SheetContent {...content} drag={draggable ? motion.drag : undefined} />
      </Animated.View>
    </KeyboardAvoidingView>
  )
}

type SheetContentProps = {
  /** Everything that would close the sheet asks for this; the owner may refuse while it works. */
  onClose: () => void
  /** With a title the sheet has a head with a button that closes. */
  title?: string
  subtitle?: string
  closeLabel?: string
  /** Leads back to a step before this one. */
  back?: () => void
  /** What its head has otherwise than those of most sheets. */
  head?: Partial<ComponentProps<typeof SheetHead>>
  /** Shows a bar at the top, as on a sheet that can be dragged. */
  grabber?: boolean
  /** With a style for its content the sheet scrolls by itself. */
  contentContainerStyle?: StyleProp<ViewStyle>
  /** Stands under the content, typically with the main button. */
  footer?: ReactNode
  children: ReactNode
}

/** What stands in a sheet, for a place that needs no window of its own. */
export function SheetContent({
  onClose,
  title,
  subtitle,
  closeLabel = '关闭',
  back,
  head,
  drag,
  grabber = !!drag,
  contentContainerStyle,
  footer,
  children,
}: SheetContentProps & {drag?: SheetMotion['drag']}) {
  const {colors} = useAppTheme()
  const isLarge = useLargeType()
  const isTyping = useIsKeyboardOpen()
  const isLow = useLowWindow()
  const top = (
    <View collapsable={false}>
      {grabber && <View style={[styles.grabber, {backgroundColor: colors.separator}]} />}
      {!!title && (
        <SheetHead
          title={title}
          subtitle={subtitle}
          left={
            back && (
              <IconButton label="返回" onPress={back}>
                <NavArrowLeft size={22} color={colors.text} />
              </IconButton>
            )
          }
          right={
            <IconButton label={closeLabel} onPress={onClose}>
              <X size={22} color={colors.text} />
            </IconButton>
          }
          {...head}
        />
      )}
    </View>
  )
  // Above the keyboard large letters would leave no room for what is typed between them.
  const footerScrolls = !!contentContainerStyle && (isLow || (isLarge && isTyping))
  const topScrolls = footerScrolls || (!!contentContainerStyle && isLarge && !drag)
  const bottom = !!footer && <View style={[styles.footer, {borderTopColor: colors.separator}]}>{footer}</View>
  const scroll = {
    keyboardShouldPersistTaps: 'handled',
    style: styles.scroll,
    contentContainerStyle: styles.scrolled,
    children: (
      <>
        {topScrolls && top}
        <View style={[styles.scrolled, contentContainerStyle]}>{children}</View>
        {footerScrolls && bottom}
      </>
    ),
  } as const
  return (
    <>
      {!topScrolls && (drag ? <GestureDetector gesture={drag.head}>{top}</GestureDetector> : top)}
      {!contentContainerStyle ? (
        children
      ) : drag ? (
        <PullScroll {...drag.body} {...scroll} />
      ) : (
        <ScrollView {...scroll} />
      )}
      {!footerScrolls && bottom}
    </>
  )
}

const styles = StyleSheet.create({
  window: {flex: 1, justifyContent: 'flex-end'},
  panel: {
    ...pageColumn,
    flexShrink: 1,
    borderTopLeftRadius: radii.sheet,
    borderTopRightRadius: radii.sheet,
    borderCurve: 'continuous',
    overflow: 'hidden',
  },
  grabber: {alignSelf: 'center', width: 34, height: 4, borderRadius: 2, marginTop: 10},
  scroll: {flexShrink: 1},
  scrolled: {flexGrow: 1},
  footer: {paddingHorizontal: 24, paddingTop: 14, borderTopWidth: StyleSheet.hairlineWidth},
})

/*
 * Draws a titled panel with a scrolling body and an optional footer, either in a `Sheet` or filled
 * into the surrounding page. `AbilitySheet` picks the surroundings and handles visibility; `Panel`
 * draws the same content for both. No open state is kept here: the close button and the sheet
 * merely call `close`, and the host decides by changing `visible`.
 */
import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {IconButton} from './icon-button'
import {NavArrowLeft, X} from '@/shell/icons/glyphs'
import {Sheet} from './sheet'
import {type, useAppTheme} from './theme'

type AbilitySheetProps = {
  visible: boolean
  /** Asked by everything that would close the sheet. The host refuses while its request runs. */
  close: () => void
  title: string
  subtitle?: string
  /** Stands under the scrolling body, typically with the main button. */
  footer?: ReactNode
  /** Drawn inside the page in place of a window of its own. */
  embedded?: boolean
  /** Leads back to a step before this one. */
  back?: () => void
  /**
   * Passed on to the sheet, so it isn't called when `embedded`.
   */
  onShow?: () => void
  children: ReactNode
}

/** The bottom sheet of everything around an offer: booking, sharing, commenting, refunds. */
export function AbilitySheet({visible, close, embedded = false, onShow, ...panel}: AbilitySheetProps) {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  // Must come after the hooks, which have to run in the same order on every render. A hidden
  // `Sheet` is still rendered, with `open` false.
  if (!visible && embedded) return null
  const content = <Panel {...panel} close={close} />
  // Without a sheet the panel gets its own background here and keeps clear of the bottom edge: an
  // inset of 34 gives 34 of padding, an inset of 0 gives 16.
  if (embedded)
    return (
      <View style={[styles.fill, {backgroundColor: colors.background, paddingBottom: Math.max(16, bottom)}]}>
        {content}
      </View>
    )
  return (
    <Sheet
      open={visible}
      onClose={close}
      onShow={onShow}
      shade="#00000055"
      style={{backgroundColor: colors.background}}
    >
      {content}
    </Sheet>
  )
}

type PanelProps = Pick<AbilitySheetProps, 'close' | 'title' | 'subtitle' | 'footer' | 'back' | 'children'>

/**
 * `back` switches the header. With it the title is smaller, centred and cut to one line, and the
 * caption spans the width below; without it the title may wrap and the caption sits under it,
 * beside the close button.
 */
function Panel({close, title, subtitle, footer, back, children}: PanelProps) {
  const {colors} = useAppTheme()
  // `!!` turns an empty subtitle into false, since React Native wants strings inside a Text.
  const caption = !!subtitle && (
    <Text style={[type(13), back && styles.centred, {color: colors.secondaryText}]}>{subtitle}</Text>
  )
  return (
    <>
      <View style={[styles.grabber, {backgroundColor: colors.separator}]} />
      <View style={styles.header}>
        {back && (
          <IconButton label="返回" onPress={back}>
            <NavArrowLeft size={22} color={colors.text} />
          </IconButton>
        )}
        <View style={[styles.words, !back && styles.wordsAtEdge]}>
          <Text
            role="heading"
            numberOfLines={back ? 1 : undefined}
            style={[back ? [type(17, '600'), styles.centred] : type(22, '700'), {color: colors.text}]}
          >
            {title}
          </Text>
          {!back && caption}
        </View>
        <IconButton label="关闭" onPress={close}>
          <X size={back ? 20 : 21} color={back ? colors.secondaryText : colors.text} />
        </IconButton>
      </View>
      {back && caption}
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.body}
        contentContainerStyle={styles.content}
      >
        {children}
      </ScrollView>
      {!!footer && <View style={[styles.footer, {borderTopColor: colors.separator}]}>{footer}</View>}
    </>
  )
}

/**
 * `body` may shrink, so long content scrolls and the footer stays in view. `wordsAtEdge` lines the
 * title up with the content: 10 from the header plus 14 makes its 24.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  grabber: {alignSelf: 'center', width: 34, height: 4, borderRadius: 2, marginTop: 10},
  header: {minHeight: 48, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 10, paddingTop: 6},
  words: {flex: 1},
  wordsAtEdge: {paddingLeft: 14},
  centred: {textAlign: 'center'},
  body: {flexShrink: 1},
  content: {paddingHorizontal: 24, paddingTop: 16, paddingBottom: 20, gap: 24},
  footer: {paddingHorizontal: 24, paddingTop: 14, borderTopWidth: StyleSheet.hairlineWidth},
})

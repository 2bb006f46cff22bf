import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {IconButton} from '@/shell/controls/icon-button'
import {X} from '@/shell/icons/glyphs'
import {type, useAppTheme} from '@/shell/theme'
import {Sheet, SheetContent} from '@/shell/windows/sheet'

type AbilitySheetProps = {
  visible: boolean
  /** Asked by everything that would close the sheet. The host refuses while its request runs. */
  close: () => void
  title: string
  subtitle?: string
  footer?: ReactNode
  back?: () => void
  /** Drawn inside the page in place of a window of its own. */
  embedded?: boolean
  onShow?: () => void
  children: ReactNode
}

/** The bottom sheet of everything around an offer: booking, sharing, commenting, refunds. */
export function AbilitySheet({visible, close, embedded = false, onShow, ...props}: AbilitySheetProps) {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const closeButton = (
    <IconButton label="关闭" onPress={close}>
      <X size={props.back ? 20 : 21} color={props.back ? colors.secondaryText : colors.text} />
    </IconButton>
  )
  const content = {
    ...props,
    onClose: close,
    grabber: true,
    head: props.back
      ? {right: closeButton}
      : {right: closeButton, style: styles.head, titleStyle: type(22, '700')},
    contentContainerStyle: styles.content,
  }
  if (!embedded)
    return (
      <Sheet
        {...content}
        open={visible}
        onShow={onShow}
        shade="#00000055"
        style={{backgroundColor: colors.background}}
      />
    )
  if (!visible) return null
  return (
    <View style={[styles.page, {backgroundColor: colors.background, paddingBottom: Math.max(16, bottom)}]}>
      <SheetContent {...content} />
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1},
  head: {paddingLeft: 24, paddingRight: 10, paddingTop: 6},
  content: {paddingHorizontal: 24, paddingTop: 16, paddingBottom: 20, gap: 24},
})

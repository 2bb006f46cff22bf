import {BlurTargetView} from 'expo-blur'
import {createContext, type ReactNode, type RefObject, useContext, useRef} from 'react'
import {StyleSheet, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useAppTheme} from '@/shell/theme'
import {BarOver} from './bar-over'
import {ExploreTitleBar, exploreTitleBarHeight} from './explore-title-bar'
import {pageColumn} from './page-column'
import {useGoBack} from './use-go-back'

export type GlassPageProps = {
  title?: string
  titleIcon?: ReactNode
  onBack?: () => void
  backAccessibilityLabel?: string
  leftAction?: ReactNode
  rightAction?: ReactNode
  backgroundColor?: string
  /** Stands under the content and clear of the system's own bar. */
  footer?: ReactNode
  /** Floats over the content, which it may blur: see `useGlassContent`. */
  over?: ReactNode
  /** The bar lies over the content, which keeps this height free at its top. */
  children: (barHeight: number) => ReactNode
}

const GlassContent = createContext<RefObject<View | null> | undefined>(undefined)
/** What a view that floats over a page can blur. */
export const useGlassContent = () => useContext(GlassContent)

/** The frame of every page: a title bar of glass over whatever scrolls beneath it. */
export function GlassPage(props: GlassPageProps) {
  const {title, titleIcon, onBack, backAccessibilityLabel, leftAction, rightAction} = props
  const {backgroundColor, footer, over, children} = props
  const goBack = useGoBack()
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const content = useRef<View>(null)
  const barHeight = exploreTitleBarHeight(top)
  const bar = (
    <ExploreTitleBar
      title={title}
      titleIcon={titleIcon}
      onBack={onBack ?? goBack}
      backAccessibilityLabel={backAccessibilityLabel}
      leftAction={leftAction}
      rightAction={rightAction}
      blurTarget={content}
    />
  )
  return (
    <View style={[styles.fill, {backgroundColor: backgroundColor ?? colors.background}]}>
      <BarOver bar={bar}>
        <BlurTargetView ref={content} style={styles.fill}>
          {children(barHeight)}
        </BlurTargetView>
        {!!footer && (
          <View
            style={[styles.footer, {borderTopColor: colors.separator, paddingBottom: Math.max(10, bottom)}]}
          >
            <View style={pageColumn}>{footer}</View>
          </View>
        )}
        <GlassContent value={content}>{over}</GlassContent>
      </BarOver>
    </View>
  )
}

const styles = StyleSheet.create({
  fill: {flex: 1},
  footer: {paddingTop: 10, paddingHorizontal: 16, borderTopWidth: StyleSheet.hairlineWidth},
})

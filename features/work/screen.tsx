import {ScrollView, type ScrollViewProps, StyleSheet} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {RefreshControl} from '@/platform/screen/refresh-control'
import {pageColumn} from '@/shell/pages/page-column'
import {TAB_BAR_HEIGHT} from '@/shell/start/glass-tab-bar'
import {useAppTheme} from '@/shell/theme'

type ScreenProps = Omit<ScrollViewProps, 'style' | 'contentContainerStyle' | 'refreshControl'> & {
  backgroundColor?: string
  /** Lets the page be pulled down to load again. */
  onRefresh?: () => void
  refreshing?: boolean
}

/** The scrolling page of a tab. Its end stays clear of the bar that floats over it. */
export function Screen({backgroundColor, onRefresh, refreshing = false, ...scroll}: ScreenProps) {
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  return (
    <ScrollView
      contentInsetAdjustmentBehavior="automatic"
      {...scroll}
      refreshControl={
        onRefresh && <RefreshControl refreshing={refreshing} onRefresh={onRefresh} progressViewOffset={top} />
      }
      style={{backgroundColor: backgroundColor ?? colors.background}}
      contentContainerStyle={[
        styles.content,
        {paddingTop: top + 12, paddingBottom: bottom + TAB_BAR_HEIGHT + 32},
      ]}
    />
  )
}

const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 20},
})

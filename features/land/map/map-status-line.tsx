/*
 * Shows one small line of text at the bottom of the map: how many villages there are, which loads
 * failed, and the source of the data. It loads nothing itself: states, messages and retry
 * functions come in as props, and a tap on a failure calls the retry that belongs to it. A short
 * line is centred, a long one scrolls sideways.
 */
import {Linking, ScrollView, StyleSheet, Text} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useAppTheme} from '@/shell/theme'
import {landColors} from './land-colors'

type MapStatusLineProps = {
  villages: {
    shown: readonly unknown[]
    status: 'loading' | 'ready' | 'error'
    message: string
    license?: string
    retry: () => void
  }
  /**
   * An empty error hides the whole part about roads, its retry included.
   */
  roads: {error: string; retry: () => void}
}

/**
 * After a failure, villages that are still shown count as cached. Without any the text is empty,
 * because the caller adds the failure message itself.
 */
function villageText(status: MapStatusLineProps['villages']['status'], count: number) {
  if (status === 'loading') return '加载中'
  if (status === 'error') return count ? `缓存${count}个村庄 · ` : ''
  return count ? `${count}个村庄` : '暂无已收录村庄'
}

/** What the map knows, what it could not load, and where its data is from. */
export function MapStatusLine({villages, roads}: MapStatusLineProps) {
  const {isDark} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  // An empty variable has to fall through to the licence that came with the villages, which ??
  // would not do. With neither, the credit stays visible but can't be pressed.
  const license = process.env.EXPO_PUBLIC_MAP_LICENSE_URL || villages.license
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={[styles.line, {bottom}]}
      contentContainerStyle={styles.content}
    >
      <Text style={[styles.text, {color: landColors(isDark).name}]}>
        周边10公里 · {villageText(villages.status, villages.shown.length)}
        {roads.error !== '' && (
          <Text accessibilityRole="button" onPress={roads.retry}>
            {` 道路水系：${roads.error} · 重试 `}
          </Text>
        )}
        {villages.status === 'error' && (
          <Text accessibilityRole="button" onPress={villages.retry} style={styles.underlined}>
            {villages.message || '加载失败'} · 点此重试
          </Text>
        )}
        {' · '}
        <Text
          accessibilityRole={license ? 'link' : undefined}
          accessibilityLabel="地图数据来源 OpenStreetMap"
          onPress={license ? () => void Linking.openURL(license).catch(() => {}) : undefined}
        >
          © OpenStreetMap
        </Text>
      </Text>
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  line: {position: 'absolute', left: 12, right: 12, flexGrow: 0},
  content: {flexGrow: 1, justifyContent: 'center'},
  text: {fontSize: 10, lineHeight: 14, textAlign: 'center'},
  underlined: {textDecorationLine: 'underline'},
})

/*
 * Shows a fixed notice, in a page with a way back, that the media library opens on a phone.
 */
import {StyleSheet, Text, View} from 'react-native'
import {GlassPage} from '@/shell/pages/glass-page'
import {type, typography, useAppTheme} from '@/shell/theme'

/** A browser has no library to read, and lets people choose files where they are needed. */
export function MediaLibraryWebScreen() {
  // Read during render and laid over the static styles, so that the text follows a change of
  // theme.
  const {colors} = useAppTheme()
  return (
    <GlassPage title="媒体库" backAccessibilityLabel="返回">
      {() => (
        <View style={styles.page}>
          <Text style={[type(20, '700'), styles.line, {color: colors.text}]}>请在手机上打开媒体库</Text>
          <Text style={[typography.bodyLarge, styles.line, {color: colors.secondaryText}]}>
            系统照片与实况媒体选择仅在 iOS 和 Android 客户端中可用。
          </Text>
        </View>
      )}
    </GlassPage>
  )
}

/**
 * Made once when the module loads, so theme colours cannot stand here.
 */
const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 10, padding: 32},
  line: {textAlign: 'center'},
})

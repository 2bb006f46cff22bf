/*
 * Tells the user that a page does not exist and offers a way home. It sets its own title in the
 * navigator's header, and takes the link's target from useHomeRoute.
 */
import {Link, Stack} from 'expo-router'
import {StyleSheet, Text, View} from 'react-native'
import {useHomeRoute} from './home-route'
import {useAppTheme} from './theme'

export function NotFoundScreen() {
  const {colors} = useAppTheme()
  const home = useHomeRoute()
  // With replace, the home page takes the place of this one in the history, so going back does not
  // lead here again.
  return (
    <View style={[styles.page, {backgroundColor: colors.background}]}>
      <Stack.Screen options={{title: '页面不存在'}} />
      <Text style={[styles.message, {color: colors.text}]}>没有找到这个页面</Text>
      <Link href={home} replace style={[styles.link, {color: colors.tint}]}>
        返回首页
      </Link>
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 8},
  message: {fontSize: 20, fontWeight: '600', textAlign: 'center'},
  link: {fontSize: 17, lineHeight: 24, padding: 12, textDecorationLine: 'underline'},
})

/*
 * Tells that there is no such page and offers a link home. The link replaces this page in the
 * history, so that going back from home doesn't end here again.
 */
import {Link, Stack} from 'expo-router'
import {StyleSheet, Text} from 'react-native'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {useHomeRoute} from '@/shell/pages/use-home-route'
import {type, useAppTheme} from '@/shell/theme'

export function NotFoundScreen() {
  const {colors} = useAppTheme()
  const home = useHomeRoute()
  // The navigator gets the title too, though its header is hidden and GlassScreen draws the
  // visible one.
  return (
    <>
      <Stack.Screen options={{title: '页面不存在', headerShown: false}} />
      <GlassScreen title="页面不存在" contentContainerStyle={styles.content}>
        <Text style={[styles.message, {color: colors.text}]}>没有找到这个页面</Text>
        <Link href={home} replace style={[styles.link, {color: colors.tint}]}>
          返回首页
        </Link>
      </GlassScreen>
    </>
  )
}

const styles = StyleSheet.create({
  content: {flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 8},
  message: {...type(20, '600'), textAlign: 'center'},
  link: {...type(17), padding: 12, textDecorationLine: 'underline'},
})

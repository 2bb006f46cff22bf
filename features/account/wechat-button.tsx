/*
 * Draws a round icon with a label below it, and opens an explaining dialog when pressed. It takes
 * no props and keeps no state.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import Svg, {Circle, Path} from 'react-native-svg'
import {showDialog} from '@/shell/dialog'
import {loginColors} from './login-colors'

/** Tells what is still missing: a sign-in by WeChat needs the client to be registered there. */
export function WechatButton() {
  // The label for screen readers is set on the whole button, since the icon has no text of its
  // own. In the drawing the two white dots lie 3.7 to the left and right of the middle at x = 14.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="微信登录"
      onPress={() =>
        showDialog(
          '微信登录需要完成客户端配置',
          '后端微信登录接口已经存在。还需要为 iOS 和 Android 配置微信 OpenSDK、App ID 与 Universal Link，才能从微信获取授权码并完成登录。',
        )
      }
      style={({pressed}) => [styles.button, pressed && styles.pressed]}
    >
      <View style={styles.circle}>
        <Svg width={28} height={28} viewBox="0 0 28 28">
          <Path
            d="M14 4.5C7.9 4.5 3 8.5 3 13.4c0 2.8 1.6 5.2 4 6.9l-.9 3.2 3.8-1.9c1.3.4 2.7.6 4.1.6 6.1 0 11-4 11-8.8S20.1 4.5 14 4.5Z"
            fill="#2DB84B"
          />
          <Circle cx={10.3} cy={12.6} r={1.5} fill="#FFFFFF" />
          <Circle cx={17.7} cy={12.6} r={1.5} fill="#FFFFFF" />
        </Svg>
      </View>
      <Text style={styles.label}>微信登录</Text>
    </Pressable>
  )
}

/**
 * A radius of 26 is half of 52, which makes the circle round; the icon of 28 keeps 12 points free
 * on each side.
 */
const styles = StyleSheet.create({
  button: {alignSelf: 'center', alignItems: 'center', gap: 6, paddingHorizontal: 12},
  pressed: {opacity: 0.7},
  circle: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#E8F8EC',
  },
  label: {fontSize: 14, lineHeight: 20, color: loginColors.secondaryText},
})

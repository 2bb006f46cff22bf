/*
 * Shows the ways to sign in as tabs and marks the one that the parent names. It keeps no state: a
 * press goes to onChange, and the mark moves once the parent passes the new mode.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {loginColors} from './login-colors'
import type {LoginMode} from './login-form'

const modes: {mode: LoginMode; title: string}[] = [
  {mode: 'sms', title: '手机验证码登录'},
  {mode: 'password', title: '账号密码登录'},
]

export function LoginModeTabs({mode, onChange}: {mode: LoginMode; onChange: (mode: LoginMode) => void}) {
  return (
    <View accessibilityRole="tablist" style={styles.tabs}>
      {modes.map((tab) => {
        // A press on the selected tab is ignored. The sign-in page empties the secret on each
        // change of mode, so it would wipe what was typed.
        const selected = tab.mode === mode
        return (
          <Pressable
            key={tab.mode}
            accessibilityRole="tab"
            aria-selected={selected}
            onPress={() => !selected && onChange(tab.mode)}
            style={styles.tab}
          >
            <Text maxFontSizeMultiplier={1.15} style={[styles.title, selected && styles.selected]}>
              {tab.title}
            </Text>
            <View style={[styles.bar, selected && styles.selectedBar]} />
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * The bar takes up its 3 points in every tab and gets a colour only when selected, so the titles
 * stay level.
 */
const styles = StyleSheet.create({
  tabs: {flexDirection: 'row', gap: 8},
  tab: {flex: 1, minHeight: 48, alignItems: 'center', justifyContent: 'center', gap: 8},
  title: {fontSize: 17, lineHeight: 24, fontWeight: '500', color: loginColors.secondaryText},
  selected: {fontWeight: '700', color: loginColors.text},
  bar: {width: 28, height: 3, borderRadius: 2},
  selectedBar: {backgroundColor: loginColors.accent},
})

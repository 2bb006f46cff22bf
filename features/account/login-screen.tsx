/*
 * Signs a person in by SMS code or by password. One form object holds the input of both ways:
 * tabs, fields and agreement row report their changes, which are merged into it and handed down
 * again. The requests go through useAuth, whose user, loading and error decide whether a redirect,
 * a spinner or a sentence under the fields is shown.
 */
import {Redirect, useRouter} from 'expo-router'
import {StatusBar} from 'expo-status-bar'
import {useState} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {KeyboardAwareScrollView} from 'react-native-keyboard-controller'
import Animated, {FadeIn, FadeInDown} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useAuth} from '@/api/session'
import {SymbolView} from '@/shell/icons/symbol-view'
import {selectionTick} from '@/platform/haptics'
import {AgreementRow} from './agreement-row'
import {loginColors} from './login-colors'
import {PasswordFields, SmsFields} from './login-fields'
import {isComplete, type LoginForm, type LoginMode} from './login-form'
import {LoginHero} from './login-hero'
import {LoginModeTabs} from './login-mode-tabs'
import {useSmsCode} from './use-sms-code'
import {WechatButton} from './wechat-button'

/**
 * Phone and account have fields of their own, so each outlives a change of mode. The secret is
 * shared: it is the code in one mode and the password in the other.
 */
const emptyForm: LoginForm = {mode: 'sms', phone: '', account: '', secret: '', agreed: false}

export function LoginScreen() {
  const router = useRouter()
  // The insets keep the content clear of the system's bars. At the bottom the larger value counts:
  // an inset of 34 gives 34, none gives 8.
  const insets = useSafeAreaInsets()
  // Follows the window as it changes. Below 760 the hero is compact, with a least height of 220
  // instead of 250.
  const {height} = useWindowDimensions()
  const {user, loading, error, login, loginWithSms} = useAuth()
  const [form, setForm] = useState(emptyForm)
  // Here, where it also counts on while the other fields are shown.
  const smsCode = useSmsCode(form.phone)
  // Worked out anew from the form in each render. It dims and disables the button, and signIn asks
  // it again.
  const complete = isComplete(form)
  // Merges into the latest form, not into the one of this render, so two changes in a row both
  // last: {phone} and then {agreed: true} leave both set.
  const change = (changes: Partial<LoginForm>) => setForm((current) => ({...current, ...changes}))

  function switchMode(mode: LoginMode) {
    selectionTick()
    // A code must never become a password, nor a password a code.
    change({mode, secret: ''})
  }

  async function signIn() {
    // The fields get this function as onSubmit and can call it while the button is disabled.
    // Without this check they could send an incomplete form or start a second request.
    if (!complete || loading) return
    selectionTick()
    const {mode, phone, account, secret} = form
    try {
      // Spaces around the account are dropped, so ' lin ' is sent as 'lin', but the password goes
      // out exactly as typed. The await keeps a rejection inside this try; without it the catch
      // below would miss it.
      await (mode === 'sms' ? loginWithSms(phone, secret) : login(account.trim(), secret))
    } catch {
      // The store keeps the failure's sentence, which stands under the fields.
    }
  }

  // signIn doesn't navigate: once the session has a user, the next render leaves the page here, as
  // it does for someone who comes here signed in. This return has to stay below the hooks, which
  // React needs in the same order in each render.
  if (user) return <Redirect href="/" />
  return (
    <View style={styles.page}>
      <StatusBar style="dark" />
      <KeyboardAwareScrollView
        bottomOffset={20}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[
          styles.content,
          {paddingTop: insets.top + 6, paddingBottom: Math.max(8, insets.bottom)},
        ]}
      >
        <Pressable
          accessibilityRole="link"
          hitSlop={8}
          onPress={() => router.push('/help-feedback')}
          style={styles.help}
        >
          <Text style={styles.helpText}>帮助与反馈</Text>
        </Pressable>
        <Animated.View entering={FadeIn.duration(280)}>
          <LoginHero compact={height < 760} />
        </Animated.View>
        <Animated.View entering={FadeInDown.duration(300).delay(80)} style={styles.card}>
          <LoginModeTabs mode={form.mode} onChange={switchMode} />
          {form.mode === 'sms' ? (
            <SmsFields form={form} smsCode={smsCode} onChange={change} onSubmit={signIn} />
          ) : (
            <PasswordFields form={form} onChange={change} onSubmit={signIn} />
          )}
          {!!error && (
            <Text selectable accessibilityLiveRegion="polite" style={styles.error}>
              {error}
            </Text>
          )}
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="登录 / 注册"
            aria-busy={loading}
            disabled={loading || !complete}
            onPress={signIn}
            style={({pressed}) => [
              styles.signIn,
              (pressed || loading) && styles.pressed,
              !complete && styles.incomplete,
            ]}
          >
            {loading ? (
              <ActivityIndicator color={loginColors.buttonText} />
            ) : (
              <Text style={styles.signInText}>登录 / 注册</Text>
            )}
          </Pressable>
          <AgreementRow agreed={form.agreed} onChange={(agreed) => change({agreed})} />
          <View style={styles.others}>
            <View style={styles.line} />
            <Text style={styles.othersText}>其他登录方式</Text>
            <View style={styles.line} />
          </View>
          <WechatButton />
          <View style={styles.promise}>
            <SymbolView name="checkmark.shield.fill" size={16} tintColor={loginColors.secondaryText} />
            <Text style={styles.promiseText}>平台保障您的信息安全</Text>
          </View>
        </Animated.View>
      </KeyboardAwareScrollView>
    </View>
  )
}

/**
 * The card is at least 500 high, and the automatic top margin of others takes up what is left
 * over, so the last rows keep to the bottom when the fields above need little room. In the
 * button's list incomplete comes after pressed, so its opacity of 0.34 wins when both apply.
 */
const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: loginColors.page},
  content: {flexGrow: 1, width: '100%', maxWidth: 520, alignSelf: 'center'},
  help: {alignSelf: 'flex-end', minHeight: 40, justifyContent: 'center', paddingHorizontal: 20},
  helpText: {fontSize: 15, lineHeight: 22, color: loginColors.secondaryText},
  card: {
    minHeight: 500,
    marginHorizontal: 16,
    paddingHorizontal: 18,
    paddingTop: 14,
    paddingBottom: 20,
    gap: 14,
    borderRadius: 26,
    backgroundColor: loginColors.card,
    boxShadow: '0 10px 36px rgba(52, 64, 120, 0.10)',
  },
  error: {fontSize: 15, lineHeight: 22, color: loginColors.error},
  signIn: {
    minHeight: 54,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: loginColors.button,
  },
  pressed: {opacity: 0.78, transform: [{scale: 0.99}]},
  incomplete: {opacity: 0.34},
  signInText: {fontSize: 18, lineHeight: 25, fontWeight: '700', color: loginColors.buttonText},
  others: {flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 'auto'},
  line: {flex: 1, height: 1, backgroundColor: loginColors.line},
  othersText: {fontSize: 14, lineHeight: 20, color: loginColors.secondaryText},
  promise: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6},
  promiseText: {fontSize: 13, lineHeight: 19, color: loginColors.secondaryText},
})

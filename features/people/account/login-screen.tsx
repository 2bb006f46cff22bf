/*
 * Shows the sign-in page and holds one form for both modes. Typing, switching tabs and ticking the
 * agreement all pass through change, and isComplete decides from the result whether the button
 * works. signIn hands the form to the session, which answers through useAuth: loading shows the
 * spinner, error appears under the fields, and a user replaces the page with a redirect. The SMS
 * countdown lives beside the form, outside the fields that come and go with the mode.
 */
import {Redirect, useRouter} from 'expo-router'
import {StatusBar} from 'expo-status-bar'
import {useState} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import Svg, {Circle, Path} from 'react-native-svg'
import {sendOnce} from '@/api/send-once'
import {useAuth} from '@/api/session'
import {selectionTick} from '@/platform/screen/haptics'
import {KeyboardAwareScrollView} from '@/platform/screen/keyboard'
import {onceATap} from '@/shell/controls/last-touch'
import {CappedText} from '@/shell/looks/capped-text'
import {pressed as underFinger, radii, type} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {loginColors} from './login-colors'
import {PasswordFields, SmsFields, useSmsCode} from './login-fields'
import {isComplete, type LoginForm, type LoginMode} from './login-form'
import {LoginHero} from './login-hero'
import {Check, ShieldCheck} from './login-icons'
import {Appearing, Rising} from './login-motion'

/**
 * The form starts on the SMS tab with the agreement unticked, so nobody can sign in without
 * ticking it. This object is shared by every mount and must not be changed in place; change makes
 * a copy.
 */
const emptyForm: LoginForm = {mode: 'sms', phone: '', account: '', secret: '', agreed: false}

export function LoginScreen() {
  const router = useRouter()
  const insets = useSafeAreaInsets()
  const {height} = useWindowDimensions()
  const {user, loading, error, login, loginWithSms} = useAuth()
  const [form, setForm] = useState(emptyForm)
  // Here, where it also counts on while the other fields are shown.
  const smsCode = useSmsCode(form.phone)
  const complete = isComplete(form)
  // Merges into the latest form instead of the one from this render. Two changes before the next
  // render, such as a phone and a code filled in together, therefore both survive.
  const change = (changes: Partial<LoginForm>) => setForm((current) => ({...current, ...changes}))

  // Phone, account and agreement outlive the switch; only the secret is emptied, since both modes
  // keep theirs in the same field.
  function switchMode(mode: LoginMode) {
    selectionTick()
    // A code must never become a password, nor a password a code.
    change({mode, secret: ''})
  }

  async function signIn() {
    // The disabled button alone is not enough: the keyboard's done key calls signIn directly, with
    // a form that may be incomplete or while a sign-in is already running.
    if (!complete || loading) return
    selectionTick()
    const {mode, phone, account, secret} = form
    try {
      // The await covers both branches, so a failure of either ends in the catch below instead of
      // as an unhandled rejection. sendOnce passes a key to its callback, which goes on to
      // loginWithSms with the phone and the code. The account is trimmed, just as isComplete
      // measures it, but the password is sent exactly as typed, because its spaces count.
      await (mode === 'sms'
        ? sendOnce('sms-login', [phone, secret] as const, (sent, key) => loginWithSms(...sent, key))
        : login(account.trim(), secret))
    } catch {
      // The store keeps the failure's sentence, which stands under the fields.
    }
  }

  // signIn does not navigate itself: once the session has a user, this render leaves the page, and
  // someone already signed in never sees it. Hooks must stay above this line, or their number
  // would change between renders.
  if (user) return <Redirect href="/" />
  // The bottom padding is the larger of 8 and the safe area: an inset of 34 gives 34, none gives
  // 8. Handled taps let a button react at the first touch while the keyboard is open, where that
  // touch would otherwise only close the keyboard. Windows lower than 760 get the compact hero,
  // which leaves more room for the card.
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
        <Appearing>
          <LoginHero compact={height < 760} />
        </Appearing>
        <Rising style={styles.card}>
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
            <ShieldCheck size={16} color={loginColors.secondaryText} />
            <Text style={styles.promiseText}>平台保障您的信息安全</Text>
          </View>
        </Rising>
      </KeyboardAwareScrollView>
    </View>
  )
}

/**
 * The tabs appear in this order, and each mode serves as the React key, so it may occur only once.
 */
const modes: {mode: LoginMode; title: string}[] = [
  {mode: 'sms', title: '手机验证码登录'},
  {mode: 'password', title: '账号密码登录'},
]

function LoginModeTabs({mode, onChange}: {mode: LoginMode; onChange: (mode: LoginMode) => void}) {
  return (
    <View accessibilityRole="tablist" style={styles.tabs}>
      {modes.map((tab) => {
        // A press on the selected tab does nothing. Without that check it would reach switchMode
        // and wipe a code or password that is already typed.
        const selected = tab.mode === mode
        return (
          <Pressable
            key={tab.mode}
            accessibilityRole="tab"
            aria-selected={selected}
            onPress={() => !selected && onChange(tab.mode)}
            style={styles.tab}
          >
            <CappedText largest={1.15} style={[styles.tabTitle, selected && styles.selectedTitle]}>
              {tab.title}
            </CappedText>
            <View style={[styles.tabBar, selected && styles.selectedBar]} />
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * The row keeps no state of its own. It reports the opposite of the value it was drawn with, and
 * the tick appears only once the form has taken that value and come back through agreed. The whole
 * row is one checkbox, so its words can be pressed as well as its box.
 */
function AgreementRow({agreed, onChange}: {agreed: boolean; onChange: (agreed: boolean) => void}) {
  return (
    <Pressable
      accessibilityRole="checkbox"
      aria-checked={agreed}
      onPress={onceATap(() => onChange(!agreed))}
      style={styles.agreement}
    >
      <View style={[styles.box, agreed && styles.ticked]}>
        {agreed && <Check size={15} color="#FFFFFF" />}
      </View>
      <View style={styles.agreementWords}>
        <Text style={styles.agreementText}>我已阅读并同意 </Text>
        <Text style={[styles.agreementText, styles.link]}>《用户协议》</Text>
        <Text style={styles.agreementText}> 和 </Text>
        <Text style={[styles.agreementText, styles.link]}>《隐私政策》</Text>
      </View>
    </Pressable>
  )
}

/** Tells what is still missing: a sign-in by WeChat needs the client to be registered there. */
function WechatButton() {
  // A press opens the dialog and touches neither the form nor the session, so it works without the
  // agreement and whatever the fields hold.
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
      style={({pressed}) => [styles.wechat, pressed && underFinger]}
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
      <Text style={styles.othersText}>微信登录</Text>
    </Pressable>
  )
}

/**
 * Several styles depend on each other. The card is at least 500 high, and the automatic top margin
 * of others pushes the remaining ways to sign in to its bottom, so they stay in place when the
 * fields above are short. tabBar has a size but no colour: it keeps its 3 points free under an
 * unselected tab, and selecting one moves nothing. In the button's list incomplete comes after
 * pressed, so its opacity of 0.34 wins if both apply.
 */
const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: loginColors.page},
  content: {flexGrow: 1, width: '100%', maxWidth: 520, alignSelf: 'center'},
  help: {alignSelf: 'flex-end', minHeight: 40, justifyContent: 'center', paddingHorizontal: 20},
  helpText: {...type(15), color: loginColors.secondaryText},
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
  error: {...type(15), color: loginColors.error},
  signIn: {
    minHeight: 54,
    borderRadius: radii.card,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: loginColors.button,
  },
  pressed: {opacity: 0.78, transform: [{scale: 0.99}]},
  incomplete: {opacity: 0.34},
  signInText: {...type(18, '700'), color: loginColors.buttonText},
  others: {flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 'auto'},
  line: {flex: 1, height: 1, backgroundColor: loginColors.line},
  othersText: {...type(14), color: loginColors.secondaryText},
  promise: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6},
  promiseText: {...type(13), color: loginColors.secondaryText},

  tabs: {flexDirection: 'row', gap: 8},
  tab: {flex: 1, minHeight: 48, alignItems: 'center', justifyContent: 'center', gap: 8},
  tabTitle: {...type(17, '500'), color: loginColors.secondaryText},
  selectedTitle: {...type(17, '700'), color: loginColors.text},
  tabBar: {width: 28, height: 3, borderRadius: 1.5},
  selectedBar: {backgroundColor: loginColors.accent},

  agreement: {minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 8},
  box: {
    width: 22,
    height: 22,
    borderRadius: 11,
    borderWidth: 1.5,
    borderColor: loginColors.unavailable,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ticked: {borderColor: loginColors.accent, backgroundColor: loginColors.accent},
  agreementWords: {flex: 1, flexDirection: 'row', flexWrap: 'wrap'},
  agreementText: {...type(14), letterSpacing: -0.2, color: loginColors.secondaryText},
  link: {color: loginColors.accent},

  wechat: {alignSelf: 'center', alignItems: 'center', gap: 6, paddingHorizontal: 12},
  circle: {
    width: 52,
    height: 52,
    borderRadius: radii.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#E8F8EC',
  },
})

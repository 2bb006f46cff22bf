/*
 * Draws the inputs for both ways to sign in and runs the wait between two SMS codes. The fields
 * keep no form values: each edit goes up through onChange as a partial form and comes back through
 * form. The keyboard's done key on the last input calls onSubmit. useSmsCode holds the countdown
 * and hands SmsFields a flag, a label and a request function, so the countdown lives as long as
 * the component that calls the hook.
 */
import {type ReactNode, useEffect, useState} from 'react'
import {Pressable, StyleSheet, TextInput, type TextInputProps, View} from 'react-native'
import {requestSmsCode} from '@/api/account'
import {useAction} from '@/shell/controls/use-action'
import {CappedText} from '@/shell/looks/capped-text'
import {radii, type} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {loginColors} from './login-colors'
import {isPhone, type LoginForm} from './login-form'
import {User} from './login-icons'

const SECONDS_BETWEEN_CODES = 60

/** Asks for SMS codes, one a minute. */
export function useSmsCode(phone: string) {
  const [countdown, setCountdown] = useState(0)
  // The countdown starts only after the request has succeeded. If it rejects, neither the
  // countdown nor the dialog follows, so the user can ask again without waiting a minute.
  const {busy: sending, run: request} = useAction('暂时无法发送', async () => {
    await requestSmsCode(phone)
    setCountdown(SECONDS_BETWEEN_CODES)
    showDialog('验证码已发送', '请查看手机短信。开发环境启用短信调试模式时，验证码会输出在后端日志中。')
  })
  // All three must hold: a valid number, no request under way and no countdown left. Editing the
  // number does not reset the countdown.
  const available = isPhone(phone) && !sending && countdown === 0

  useEffect(() => {
    if (countdown === 0) return
    // One timeout per second: each tick changes countdown, which runs this effect again and sets
    // the next timeout, until 0 sets none. The cleanup drops a pending tick on unmount.
    const tick = setTimeout(() => setCountdown(countdown - 1), 1000)
    return () => clearTimeout(tick)
  }, [countdown])

  // The countdown goes first, so the seconds show as soon as they start, even if the request still
  // counts as busy.
  const label = countdown > 0 ? `${countdown}s` : sending ? '发送中' : '获取验证码'
  return {available, label, request}
}

type LoginFieldsProps = {
  form: LoginForm
  onChange: (changes: Partial<LoginForm>) => void
  onSubmit: () => void
}

export function SmsFields({
  form,
  smsCode,
  onChange,
  onSubmit,
}: LoginFieldsProps & {smsCode: ReturnType<typeof useSmsCode>}) {
  // The +86 is only drawn; form.phone holds the bare eleven digits that isPhone expects. The
  // length limits of 11 and 6 match what isComplete asks of the phone and the code.
  return (
    <>
      <LoginInput
        before={
          <>
            <CappedText largest={1.2} style={styles.prefix}>
              +86⌄
            </CappedText>
            <View style={styles.prefixDivider} />
          </>
        }
        value={form.phone}
        onChangeText={(phone) => onChange({phone})}
        placeholder="请输入手机号"
        keyboardType="phone-pad"
        autoComplete="tel-national"
        maxLength={11}
        returnKeyType="next"
      />
      <LoginInput
        value={form.secret}
        onChangeText={(secret) => onChange({secret})}
        placeholder="请输入验证码"
        keyboardType="number-pad"
        autoComplete="one-time-code"
        maxLength={6}
        returnKeyType="done"
        onSubmitEditing={onSubmit}
        after={
          <Pressable
            accessibilityRole="button"
            disabled={!smsCode.available}
            hitSlop={10}
            onPress={smsCode.request}
          >
            <CappedText largest={1.3} style={[styles.codeText, !smsCode.available && styles.unavailable]}>
              {smsCode.label}
            </CappedText>
          </Pressable>
        }
      />
    </>
  )
}

export function PasswordFields({form, onChange, onSubmit}: LoginFieldsProps) {
  return (
    <>
      <LoginInput
        before={<User size={21} color={loginColors.secondaryText} />}
        value={form.account}
        onChangeText={(account) => onChange({account})}
        placeholder="请输入账号"
        autoComplete="username"
        maxLength={32}
        returnKeyType="next"
      />
      <LoginInput
        value={form.secret}
        onChangeText={(secret) => onChange({secret})}
        placeholder="请输入密码"
        secureTextEntry
        autoComplete="current-password"
        maxLength={72}
        returnKeyType="done"
        onSubmitEditing={onSubmit}
      />
    </>
  )
}

type LoginInputProps = TextInputProps & {before?: ReactNode; after?: ReactNode}

/**
 * The order of the props matters. Those of the caller come after the defaults and override them,
 * so a caller's own onFocus or onBlur would switch off the highlight; style comes last and can't
 * be overridden. The placeholder doubles as the spoken label.
 */
function LoginInput({before, after, ...input}: LoginInputProps) {
  const [focused, setFocused] = useState(false)
  return (
    <View style={[styles.row, focused && styles.focused]}>
      {before}
      <TextInput
        // All digits of a number stay in sight.
        maxFontSizeMultiplier={1.6}
        autoCapitalize="none"
        autoCorrect={false}
        placeholderTextColor={loginColors.placeholder}
        selectionColor={loginColors.accent}
        accessibilityLabel={input.placeholder}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        {...input}
        style={styles.input}
      />
      {after}
    </View>
  )
}

/**
 * The resting border has the colour of the row itself. It can't be seen but takes its 1.5 already,
 * so focus changes colours without moving the text.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    borderRadius: radii.control,
    borderWidth: 1.5,
    borderColor: loginColors.row,
    backgroundColor: loginColors.row,
  },
  focused: {borderColor: loginColors.accent, backgroundColor: loginColors.card},
  input: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    paddingVertical: 12,
    fontSize: 17,
    color: loginColors.text,
  },
  prefix: {...type(17, '600'), color: loginColors.text},
  prefixDivider: {width: 1, height: 20, backgroundColor: loginColors.line},
  codeText: {...type(16, '600'), color: loginColors.accent},
  unavailable: {color: loginColors.unavailable},
})

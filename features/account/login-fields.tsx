/*
 * Lays out the two pairs of sign-in fields, one for a phone number with a code and one for an
 * account with a password. Both are controlled by the same `form`: each keystroke goes up through
 * `onChange` as a change to one field and comes back as a new value. In either pair, only the
 * second input submits from the keyboard.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {loginColors} from './login-colors'
import type {LoginForm} from './login-form'
import {LoginInput} from './login-input'
import type {useSmsCode} from './use-sms-code'

/**
 * `onChange` gets only the field that was typed in, such as `{phone: '139'}`, so the parent has to
 * merge it into the form and keep the rest.
 */
type LoginFieldsProps = {
  form: LoginForm
  onChange: (changes: Partial<LoginForm>) => void
  onSubmit: () => void
}

/**
 * The button for the code takes its label, its state and its action from `smsCode`, so nothing is
 * counted or requested here. While it is not available it is both greyed and disabled.
 */
export function SmsFields({
  form,
  smsCode,
  onChange,
  onSubmit,
}: LoginFieldsProps & {smsCode: ReturnType<typeof useSmsCode>}) {
  return (
    <>
      <LoginInput
        before={
          <>
            <Text style={styles.prefix}>+86⌄</Text>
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
            <Text style={[styles.codeText, !smsCode.available && styles.unavailable]}>{smsCode.label}</Text>
          </Pressable>
        }
      />
    </>
  )
}

/**
 * The password is kept in `form.secret`, the same place that `SmsFields` uses for the code. A
 * parent that switches between the two therefore carries the text over unless it clears it.
 */
export function PasswordFields({form, onChange, onSubmit}: LoginFieldsProps) {
  return (
    <>
      <LoginInput
        before={<SymbolView name="person" size={21} tintColor={loginColors.secondaryText} />}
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

const styles = StyleSheet.create({
  prefix: {fontSize: 17, fontWeight: '600', color: loginColors.text},
  prefixDivider: {width: 1, height: 20, backgroundColor: loginColors.line},
  codeText: {fontSize: 16, lineHeight: 24, fontWeight: '600', color: loginColors.accent},
  unavailable: {color: loginColors.unavailable},
})

/*
 * Shows the identity on file to a verified user and a form to everybody else who is signed in. The
 * form validates against identitySchema, saves through changeMyProfile and reports its unsaved
 * state up to the page. The page needs that report because the back button sits outside the form
 * and has to know whether something was typed or is being saved. Which of the two bodies appears
 * follows from the session's user, so no step here switches between them by hand.
 */
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {changeMyProfile} from '@/api/queries/own-profile'
import {identitySchema, isVerified, maskedIdCardNo, type UserProfile} from '@/api/schema/user'
import {useAuth} from '@/api/session'
import {Button} from '@/shell/controls/button'
import {Field} from '@/shell/controls/field'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {Section} from '@/shell/lists/rows'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii, type, useAppTheme} from '@/shell/theme'
import {useLeaveEdited} from '@/shell/windows/ask-to-give-up'
import {showDialog} from '@/shell/windows/dialog'
import {type TellUnsaved, type Unsaved, useUnsaved} from '@/shell/windows/use-unsaved'

/**
 * The same in both schemes, as it lies behind a white symbol; only the card around it changes
 * between light and dark.
 */
const GREEN = '#16825D'

export function VerificationScreen() {
  const user = useAuth((state) => state.user)
  // Set by the form through tellUnsaved, and undefined as long as nothing has been reported.
  const [unsaved, setUnsaved] = useState<Unsaved>()
  const leave = useLeaveEdited(unsaved === 'typed', unsaved === 'saving', useGoBack())
  return (
    <GlassScreen
      title="身份认证"
      backAccessibilityLabel="返回"
      onBack={leave}
      topSpacing={12}
      contentContainerStyle={styles.content}
    >
      <Status verified={isVerified(user)} />
      {user &&
        (isVerified(user) ? <Identity user={user} /> : <IdentityForm user={user} tellUnsaved={setUnsaved} />)}
    </GlassScreen>
  )
}

/**
 * Takes a plain boolean, so the card can be drawn even when there is no user and neither body
 * below it is.
 */
function Status({verified}: {verified: boolean}) {
  const {colors, isDark} = useAppTheme()
  const card = verified ? (isDark ? '#173128' : '#E7F6EF') : colors.elevated
  return (
    <View style={[styles.status, {backgroundColor: card}]}>
      <View style={[styles.mark, {backgroundColor: verified ? GREEN : colors.surface}]}>
        <SymbolView
          name={verified ? 'checkmark.seal.fill' : 'person.text.rectangle'}
          size={26}
          tintColor={verified ? '#FFFFFF' : colors.text}
        />
      </View>
      <View style={styles.words}>
        <Text role="heading" style={[type(18, '700'), {color: colors.text}]}>
          {verified ? '已完成身份认证' : '完成身份认证'}
        </Text>
        <Text style={[type(15), {color: colors.secondaryText}]}>
          {verified ? '认证资料已保存，可用于平台交易身份核验。' : '填写真实身份资料，提升交易双方的信任。'}
        </Text>
      </View>
    </View>
  )
}

/**
 * Used for verified users only. The name and number may be absent by type, so both fall back to an
 * empty string, and the number is masked before it reaches the row.
 */
function Identity({user}: {user: UserProfile}) {
  return (
    <Section>
      <InfoRow label="真实姓名" value={user.realName ?? ''} />
      <InfoRow label="证件号码" value={maskedIdCardNo(user.idCardNo ?? '')} />
      <InfoRow label="认证状态" value="已认证" />
    </Section>
  )
}

/**
 * The value takes all width beside the label and aligns right, so a long one wraps within its own
 * column.
 */
function InfoRow({label, value}: {label: string; value: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.info}>
      <Text style={[type(16), {color: colors.secondaryText}]}>{label}</Text>
      <Text selectable style={[type(16, '700'), styles.value, {color: colors.text}]}>
        {value}
      </Text>
    </View>
  )
}

function IdentityForm({user, tellUnsaved}: {user: UserProfile; tellUnsaved: TellUnsaved}) {
  const {colors} = useAppTheme()
  // The known name and number prefill the fields and are also what the edits are compared with.
  const knownName = user.realName ?? ''
  // A number that came masked can only be written anew.
  const knownNumber = identitySchema.shape.idCardNo.safeParse(user.idCardNo).data ?? ''
  // Undefined means untouched, and the default then shows the known value, even one that arrives
  // later. A cleared field holds an empty string, to which the default doesn't apply, so it stays
  // empty.
  const [realName = knownName, setRealName] = useState<string>()
  const [idCardNo = knownNumber, setIdCardNo] = useState<string>()
  // Undefined as soon as either field fails the schema. That disables the button and stops the
  // action, and what gets sent is the parsed result, not the raw input.
  const identity = identitySchema.safeParse({realName, idCardNo}).data
  const {busy, run} = useAction('提交失败', async () => {
    if (!identity) return
    await changeMyProfile(identity)
    showDialog('认证资料已保存', '身份状态已更新。')
  })
  // Compares with the known values instead of noting keystrokes, so typing the old name back
  // counts as unchanged.
  useUnsaved(tellUnsaved, realName !== knownName || idCardNo !== knownNumber, busy)
  // The number field drops everything but digits and X, and only then cuts to 18, so pasted
  // separators don't cost digits: "1101 01-x" becomes "110101x". Both fields are locked while
  // saving, which keeps them equal to what was sent.
  return (
    <View style={styles.form}>
      <Field
        label="真实姓名"
        value={realName}
        editable={!busy}
        change={setRealName}
        placeholder="请输入本人姓名"
        maxLength={80}
      />
      <Field
        label="身份证号码"
        value={idCardNo}
        editable={!busy}
        change={(text) => setIdCardNo(text.replace(/[^\dXx]/g, '').slice(0, 18))}
        placeholder="请输入 15 或 18 位身份证号码"
        autoCapitalize="characters"
        autoCorrect={false}
        autoComplete="off"
      />
      <Text style={[type(14), {color: colors.secondaryText}]}>
        提交即确认以上信息属于本人且真实有效。身份资料仅用于平台核验，请勿填写他人信息。
      </Text>
      <Button label="提交认证" busy={busy} disabled={!identity} onPress={() => void run()} />
    </View>
  )
}

const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 18},
  status: {flexDirection: 'row', alignItems: 'center', gap: 14, padding: 18, borderRadius: radii.panel},
  mark: {width: 52, height: 52, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  words: {flex: 1, gap: 4},
  info: {minHeight: 54, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 16},
  value: {flex: 1, textAlign: 'right'},
  form: {gap: 16},
})

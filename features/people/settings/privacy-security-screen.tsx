/*
 * Holds the switch for showing one's profile to others, the switch for the biometric lock, and a
 * way to the profile editor. Visibility is changed on the server and then copied into the choices
 * kept on the phone, while the lock setting goes to those choices alone. Both writes run through
 * useAction, whose busy flag disables the switch meanwhile.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {useEffect, useState} from 'react'
import {StyleSheet, Text} from 'react-native'
import {changeMyProfile, ownProfileQuery} from '@/api/queries/own-profile'
import {useAuth} from '@/api/session'
import {confirmOwner, knowsOwner} from '@/platform/phone-lock'
import {SwitchRow} from '@/shell/controls/switch-row'
import {useAction} from '@/shell/controls/use-action'
import {Row, Section} from '@/shell/lists/rows'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {keepPrivacyChoices, readPrivacyChoices} from '@/shell/start/app-lock'
import {type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'

export function PrivacySecurityScreen() {
  const {colors} = useAppTheme()
  const router = useRouter()
  const user = useAuth((state) => state.user)
  // The result isn't read here; the page takes its user from useAuth.
  useQuery(ownProfileQuery)
  // Only an explicit false counts as hidden. A missing user or an unset field shows as visible.
  const visible = user?.profileVisible !== false
  // Undefined until the stored choice is read; the switch shows off and stays disabled for that
  // time.
  const [biometric, setBiometric] = useState<boolean>()
  useEffect(() => void readPrivacyChoices().then(({biometric}) => setBiometric(biometric)), [])

  // The server goes first: if it refuses, the throw skips the local write and the phone's copy
  // keeps its old value. The stored choices are read afresh and spread, so the biometric setting
  // survives even if this page hasn't loaded it yet.
  const show = useAction('设置没有保存', async (visible: boolean) => {
    await changeMyProfile({profileVisible: visible})
    await keepPrivacyChoices({...(await readPrivacyChoices()), visible})
  })
  // Turning the lock on needs an owner the phone knows and then a passed check; turning it off
  // needs neither. Both early returns come before the write, so a cancelled check leaves storage
  // and switch as they were.
  const lock = useAction('设置没有保存', async (biometric: boolean) => {
    if (biometric) {
      if (!(await knowsOwner())) return showDialog('暂不可用', '请先在系统设置中录入 Face ID 或指纹。')
      if (!(await confirmOwner('验证后开启生物识别解锁'))) return
    }
    await keepPrivacyChoices({visible, biometric})
    setBiometric(biometric)
  })

  return (
    <GlassScreen
      backAccessibilityLabel="返回"
      title="隐私与安全"
      topSpacing={16}
      backgroundColor={colors.elevated}
      contentContainerStyle={styles.content}
    >
      <Text style={[type(16), {color: colors.secondaryText}]}>管理资料展示和账号安全选项。</Text>
      <Section>
        <SwitchRow
          icon="eye.fill"
          label="公开个人资料"
          line="允许其他用户查看你的昵称、地点和服务能力"
          value={show.row ?? visible}
          disabled={show.busy}
          onChange={(visible) => void show.run(visible)}
        />
        <SwitchRow
          icon="lock.fill"
          label="生物识别解锁"
          line="开启前需通过 Face ID 或指纹验证"
          value={biometric ?? false}
          disabled={biometric === undefined || lock.busy}
          onChange={(biometric) => void lock.run(biometric)}
        />
      </Section>
      <Section>
        <Row
          stacked
          title="账号资料"
          detail={user?.account || '未设置账号'}
          onPress={() => router.push('/edit-profile')}
        />
      </Section>
      <Text style={[type(14), {color: colors.secondaryText}]}>
        我们只会在提供服务所必需的范围内使用你的信息。
      </Text>
    </GlassScreen>
  )
}

const styles = StyleSheet.create({content: {...pageColumn, paddingHorizontal: 16, gap: 16}})

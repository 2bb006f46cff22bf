/*
 * Lets somebody switch kinds of notification on and off. Stored choices are read once on mount;
 * until they arrive the switches show the defaults and are disabled. Each change replaces the
 * whole set in state, stores it, and then has the push registration brought up again.
 */
import {useEffect, useState} from 'react'
import {StyleSheet, Text} from 'react-native'
import {ensurePushRegistration} from '@/features/calls/push-registration'
import {
  defaultChoices,
  keepNotificationChoices,
  type NotificationChoices,
  readNotificationChoices,
} from '@/features/messages/notification-choices'
import {SwitchRow} from '@/shell/controls/switch-row'
import {Section} from '@/shell/lists/rows'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {type, useAppTheme} from '@/shell/theme'
import {tellFailure} from '@/shell/windows/dialog'

/**
 * The name is the key into the stored choices, and the rest of each entry is spread onto the
 * switch row as its props.
 */
const rows = [
  {name: 'messages', label: '消息通知', line: '新消息、互动和系统提醒', icon: 'message.fill'},
  {name: 'tasks', label: '任务与合约', line: '任务状态、匹配和履约更新', icon: 'checkmark.circle.fill'},
  {name: 'marketing', label: '活动与推荐', line: '平台活动和个性化内容推荐', icon: 'sparkles'},
] as const

export function NotificationSettingsScreen() {
  const {colors} = useAppTheme()
  // Undefined means not read yet. Keeping that apart from the defaults stops an early tap from
  // storing defaults over the real choices.
  const [choices, setChoices] = useState<NotificationChoices>()
  // `void` makes the effect return undefined; React would take a returned promise for a cleanup
  // function.
  useEffect(() => void readNotificationChoices().then(setChoices), [])

  // Takes the complete set, so the caller spreads the old one and flips a single key. The switch
  // moves before the write ends, and registration follows only a write that succeeded.
  function choose(choices: NotificationChoices) {
    setChoices(choices)
    keepNotificationChoices(choices).then(ensurePushRegistration, (error: unknown) =>
      tellFailure('设置没有保存', error),
    )
  }

  return (
    <GlassScreen
      backAccessibilityLabel="返回"
      title="通知设置"
      topSpacing={16}
      backgroundColor={colors.elevated}
      contentContainerStyle={styles.content}
    >
      <Text style={[type(16), {color: colors.secondaryText}]}>
        选择你希望收到的提醒，重要的安全通知不会被关闭。
      </Text>
      <Section>
        {rows.map(({name, ...row}) => (
          <SwitchRow
            key={name}
            {...row}
            value={(choices ?? defaultChoices)[name]}
            disabled={!choices}
            onChange={() => choices && choose({...choices, [name]: !choices[name]})}
          />
        ))}
      </Section>
    </GlassScreen>
  )
}

const styles = StyleSheet.create({content: {...pageColumn, paddingHorizontal: 16, gap: 16}})

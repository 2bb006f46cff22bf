/*
 * Draws the row of actions under a job: the main button, a way to the messages, and a menu button.
 * What the main button says and whether it can be pressed is decided outside and arrives
 * ready-made, so no rule about the job's progress lives here. A link to the user's own jobs
 * follows beneath the row when the caller supplies its handler.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {JobKind} from '@/api/queries/jobs'
import {Button} from '@/shell/button'
import {IconButton} from '@/shell/icon-button'
import {type, useAppTheme} from '@/shell/theme'
import {useOpenTab} from '@/shell/use-open-tab'
import type {PrimaryButton} from './job-facts'

type AcceptFooterProps = {
  /**
   * Only chooses the word in the link below: contracts for a contract, tasks for everything else.
   */
  kind: JobKind
  primary: PrimaryButton
  onPrimary: () => void
  onMore: () => void
  /** Leads to the jobs of one's own, once this one belongs to them. */
  onOpenOwnJobs?: () => void
}

export function AcceptFooter({kind, primary, onPrimary, onMore, onOpenOwnJobs}: AcceptFooterProps) {
  const {colors} = useAppTheme()
  // The contact button opens the messages tab as a whole; it passes on nothing about this job.
  const openTab = useOpenTab()
  return (
    <>
      <View style={styles.row}>
        <Button
          label={primary.label}
          soft={primary.soft}
          disabled={!primary.enabled}
          onPress={onPrimary}
          style={styles.primary}
          pressedOpacity={0.72}
        />
        <Button soft label="联系" onPress={() => openTab('/messages')} style={styles.contact} />
        <IconButton
          label="更多操作"
          onPress={onMore}
          style={[styles.more, {backgroundColor: colors.primaryButtonSoft}]}
        >
          <Text style={[styles.label, {color: colors.primaryButtonSoftText}]}>•••</Text>
        </IconButton>
      </View>
      {onOpenOwnJobs && (
        <Pressable accessibilityRole="link" onPress={onOpenOwnJobs} style={styles.link}>
          <Text style={[styles.label, {color: colors.tint}]}>
            查看我的{kind === 'contract' ? '合约' : '任务'}
          </Text>
        </Pressable>
      )}
    </>
  )
}

/**
 * The main button takes the width left by the two fixed ones: of 360 points, 360 − 92 − 72 − 2 × 8
 * = 180. The menu button's automatic height lets it stretch with the row, but not below 52.
 */
const styles = StyleSheet.create({
  row: {flexDirection: 'row', gap: 8},
  // It tells how far the job is, also when there is nothing to press.
  primary: {flex: 1, opacity: 1, paddingHorizontal: 2},
  contact: {width: 92, paddingHorizontal: 2},
  more: {width: 72, height: 'auto', minHeight: 52, borderRadius: 16},
  label: type(17, '700'),
  link: {minHeight: 48, alignItems: 'center', justifyContent: 'center'},
})

import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {Button} from '@/shell/button'
import {IconButton} from '@/shell/icon-button'
import {useAppTheme} from '@/shell/theme'
import type {JobKind, PrimaryButton} from './job-facts'

type AcceptFooterProps = {
  kind: JobKind
  primary: PrimaryButton
  onPrimary: () => void
  onMore: () => void
  /** Leads to the jobs of one's own, once this one belongs to them. */
  onOpenOwnJobs?: () => void
}

export function AcceptFooter({kind, primary, onPrimary, onMore, onOpenOwnJobs}: AcceptFooterProps) {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const router = useRouter()
  return (
    <View
      style={[
        styles.footer,
        {
          backgroundColor: colors.background,
          borderTopColor: colors.separator,
          paddingBottom: Math.max(10, bottom),
        },
      ]}
    >
      <View style={styles.row}>
        <Button
          label={primary.label}
          soft={primary.soft}
          disabled={!primary.enabled}
          onPress={onPrimary}
          style={styles.primary}
          pressedOpacity={0.72}
        />
        <Button soft label="联系" onPress={() => router.navigate('/messages')} style={styles.contact} />
        <IconButton
          label="更多操作"
          onPress={onMore}
          style={[styles.more, {backgroundColor: colors.primaryButtonSoft}]}
          pressedOpacity={0.7}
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
    </View>
  )
}

const styles = StyleSheet.create({
  footer: {paddingTop: 10, paddingHorizontal: 16, borderTopWidth: StyleSheet.hairlineWidth},
  row: {flexDirection: 'row', gap: 8, width: '100%', maxWidth: 608, alignSelf: 'center'},
  // It tells how far the job is, also when there is nothing to press.
  primary: {flex: 1, opacity: 1, paddingHorizontal: 2},
  contact: {width: 92, paddingHorizontal: 2},
  more: {width: 72, height: 'auto', minHeight: 52, borderRadius: 16},
  label: {fontSize: 17, lineHeight: 24, fontWeight: '700', textAlign: 'center'},
  link: {minHeight: 48, alignItems: 'center', justifyContent: 'center'},
})

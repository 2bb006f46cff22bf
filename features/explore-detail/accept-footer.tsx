import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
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
  const soft = [styles.button, {backgroundColor: colors.primaryButtonSoft}]
  const softLabel = [styles.label, {color: colors.primaryButtonSoftText}]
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
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={primary.label}
          disabled={!primary.enabled}
          onPress={onPrimary}
          style={({pressed}) => [
            soft,
            styles.primary,
            !primary.soft && {backgroundColor: colors.primaryButton},
            pressed && styles.pressed,
          ]}
        >
          <Text style={[softLabel, !primary.soft && {color: colors.primaryButtonText}]}>{primary.label}</Text>
        </Pressable>
        <Pressable
          accessibilityRole="button"
          onPress={() => router.navigate('/messages')}
          style={({pressed}) => [soft, styles.contact, pressed && styles.pressed]}
        >
          <Text style={softLabel}>联系</Text>
        </Pressable>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="更多操作"
          onPress={onMore}
          style={({pressed}) => [soft, styles.more, pressed && styles.pressed]}
        >
          <Text style={softLabel}>•••</Text>
        </Pressable>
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
  button: {
    minHeight: 52,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 2,
  },
  primary: {flex: 1},
  contact: {width: 92},
  more: {width: 72},
  pressed: {opacity: 0.72},
  label: {fontSize: 17, lineHeight: 24, fontWeight: '700', textAlign: 'center'},
  link: {minHeight: 48, alignItems: 'center', justifyContent: 'center'},
})

import {useRef} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {Button} from '@/shell/button'
import {IconButton} from '@/shell/icon-button'
import {useAppTheme} from '@/shell/theme'
import type {JobFacts, JobKind} from './job-facts'
import {ShareCover} from './share-cover'
import {SheetModal} from './sheet-modal'
import {useCoverActions} from './use-cover-actions'

type ShareCoverSheetProps = {visible: boolean; onClose: () => void; kind: JobKind; facts: JobFacts}

export function ShareCoverSheet({visible, onClose, kind, facts}: ShareCoverSheetProps) {
  const {colors} = useAppTheme()
  const insets = useSafeAreaInsets()
  const cover = useRef<View>(null)
  const {busy, saveCover, shareCover} = useCoverActions(cover, facts.title)
  const closeWhenIdle = () => {
    if (!busy) onClose()
  }
  return (
    <SheetModal visible={visible} onClose={closeWhenIdle} shade="rgba(0, 0, 0, 0.42)">
      <View
        style={[
          styles.sheet,
          {
            backgroundColor: colors.elevated,
            marginTop: insets.top + 12,
            paddingBottom: Math.max(16, insets.bottom),
          },
        ]}
      >
        <View style={styles.header}>
          <Text role="heading" style={[styles.heading, {color: colors.text}]}>
            生成分享封面
          </Text>
          <IconButton
            label="关闭分享封面"
            disabled={busy}
            onPress={closeWhenIdle}
            style={[styles.close, busy && styles.faded]}
          >
            <Text style={[styles.cross, {color: colors.text}]}>×</Text>
          </IconButton>
        </View>
        <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
          <ShareCover ref={cover} kind={kind} facts={facts} />
          <Text style={[styles.hint, {color: colors.secondaryText}]}>生成图片后可保存到相册或发送给朋友</Text>
        </ScrollView>
        <View style={styles.actions}>
          <Button soft label="保存图片" busy={busy} onPress={() => void saveCover()} style={styles.button} />
          <Button
            label="发给朋友"
            disabled={busy}
            onPress={() => void shareCover()}
            style={[styles.button, busy && styles.faded]}
          />
        </View>
      </View>
    </SheetModal>
  )
}

const styles = StyleSheet.create({
  sheet: {flexShrink: 1, borderTopLeftRadius: 28, borderTopRightRadius: 28, paddingTop: 10},
  header: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingLeft: 20},
  heading: {fontSize: 18, lineHeight: 26, fontWeight: '800'},
  close: {width: 56, height: 48},
  cross: {fontSize: 28, lineHeight: 32},
  faded: {opacity: 0.6},
  scroll: {flexGrow: 0, flexShrink: 1},
  content: {paddingHorizontal: 16, paddingTop: 6, gap: 12},
  hint: {fontSize: 14, lineHeight: 21, textAlign: 'center', paddingBottom: 14},
  actions: {flexDirection: 'row', gap: 12, paddingHorizontal: 16},
  button: {flex: 1},
})

/*
 * Previews the share cover in a sheet and offers to save it or send it on. The ref ties the parts
 * together: `ShareCover` attaches it to its outer view, and `useCoverActions` works on that same
 * view.
 */
import {useRef} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import type {JobKind} from '@/api/queries/jobs'
import {Button} from '@/shell/button'
import {Sheet} from '@/shell/sheet'
import {type, useAppTheme} from '@/shell/theme'
import type {JobFacts} from './job-facts'
import {ShareCover} from './share-cover'
import {useCoverActions} from './use-cover-actions'

type ShareCoverSheetProps = {open: boolean; onClose: () => void; kind: JobKind; facts: JobFacts}

export function ShareCoverSheet({open, onClose, kind, facts}: ShareCoverSheetProps) {
  const {colors} = useAppTheme()
  const cover = useRef<View>(null)
  // `busy` disables both buttons and makes the sheet ignore requests to close, so the preview
  // stays up until the action is over. `saving` puts the busy sign on the save button alone.
  const {saving, busy, saveCover, shareCover} = useCoverActions(cover, facts.title)
  return (
    <Sheet
      open={open}
      onClose={() => !busy && onClose()}
      closesOutside={false}
      title="生成分享封面"
      closeLabel="关闭分享封面"
    >
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        <ShareCover ref={cover} kind={kind} facts={facts} />
        <Text style={[styles.hint, {color: colors.secondaryText}]}>生成图片后可保存到相册或发送给朋友</Text>
      </ScrollView>
      <View style={styles.actions}>
        <Button
          soft
          label="保存图片"
          busy={saving}
          disabled={busy}
          onPress={saveCover}
          style={styles.button}
        />
        <Button label="发给朋友" disabled={busy} onPress={shareCover} style={styles.button} />
      </View>
    </Sheet>
  )
}

/**
 * The preview takes its natural height and shrinks when the window is short. It then scrolls, and
 * the buttons below it stay within reach.
 */
const styles = StyleSheet.create({
  scroll: {flexGrow: 0, flexShrink: 1},
  content: {paddingHorizontal: 16, paddingTop: 6, gap: 12},
  hint: {...type(14), textAlign: 'center', paddingBottom: 14},
  actions: {flexDirection: 'row', gap: 12, paddingHorizontal: 16},
  button: {flex: 1},
})

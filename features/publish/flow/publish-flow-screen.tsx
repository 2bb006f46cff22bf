/*
 * Frames the whole publishing flow: title bar, back and close, the entry or the current page, and
 * the layers that lie over them. All state comes from one call of usePublishSteps, and its result
 * is passed down, so every part sees the same draft and page. While the flow is busy a layer
 * covers the other pages and takes the touches. The second export, PublishShortcut, only sends its
 * tab on to this flow.
 */
import {useFocusEffect, useRouter} from 'expo-router'
import {useCallback} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {getPublishPageTitle} from '@/features/publish/draft/publish-draft'
import {PublishCamera} from '@/features/publish/entry/publish-camera'
import {PublishEntry} from '@/features/publish/entry/publish-entry'
import {useBackToClose} from '@/platform/screen/back'
import {KeyboardAvoidingView} from '@/platform/screen/keyboard'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {X} from '@/shell/icons/glyphs'
import {useLowWindow} from '@/shell/looks/use-low-window'
import {GlassPage} from '@/shell/pages/glass-page'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {GO_ON, hasFooter, PublishFlowContent, PublishFooter} from './publish-flow-content'
import {usePublishSteps} from './use-publish-steps'

/** Publishes a task, a contract or a service offer, begun by speaking, with a photo or in writing. */
export function PublishFlowScreen() {
  // Call it once here and pass the result on; a second call in a child would be a separate hook
  // instance.
  const steps = usePublishSteps()
  const {colors} = useAppTheme()
  const {page, draft, busy, speech} = steps
  const isEntry = page === 'entry'
  // In a low window the footer moves into the scrolling content, so that it doesn't take height
  // from the page. The two places test isLow in opposite ways, so it is never drawn twice.
  const isLow = useLowWindow()
  // Falsy without a draft or on a page without a footer label, and then nothing is drawn in either
  // place.
  const footer = draft && hasFooter(page) && <PublishFooter steps={steps} draft={draft} />
  // Gives the system's back the same handler as the arrow in the bar.
  useBackToClose(true, steps.back)

  // On the entry this goes on with a draft: write when one is already at hand, resume when it has
  // to be opened first. It is off during a recording, so nobody leaves the entry in the middle of
  // speaking. On other pages it closes the flow.
  const rightAction = isEntry ? (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={draft ? '继续编辑草稿' : '打开草稿'}
      disabled={busy || speech.isRecording}
      onPress={draft ? steps.write : steps.resume}
      style={({pressed}) => [styles.draft, pressed && underFinger]}
    >
      <Text style={[type(16, '600'), {color: colors.text}]}>{draft ? '继续' : '草稿'}</Text>
    </Pressable>
  ) : (
    <IconButton label="关闭发布" disabled={busy} onPress={steps.close}>
      <X size={22} color={colors.text} />
    </IconButton>
  )

  // The covering layer asks in a fixed order: an upload with its count first, then a wait that can
  // be stopped, then a plain spinner. If none applies it stays clear but still covers the page.
  // The entry and 'recognizing' go without it: both are given what they need to show the state
  // themselves.
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.fill}>
      <GlassPage
        title={isEntry ? '发布需求' : getPublishPageTitle(page)}
        onBack={steps.back}
        backAccessibilityLabel="返回"
        rightAction={rightAction}
        footer={!isLow && footer}
      >
        {(barHeight) =>
          isEntry ? (
            <PublishEntry
              recording={speech.isRecording}
              busy={busy}
              duration={speech.duration}
              onRecord={steps.toggleRecording}
              onText={steps.write}
              onPhoto={() => steps.pickMedia(true)}
            />
          ) : (
            draft && (
              <PublishFlowContent
                steps={steps}
                draft={draft}
                barHeight={barHeight}
                footer={isLow && footer}
              />
            )
          )
        }
      </GlassPage>
      {busy && !isEntry && page !== 'recognizing' && (
        // It holds off second taps for a moment longer than it shows.
        <View style={[styles.busy, steps.isWorking && styles.shade]}>
          {steps.upload ? (
            <UploadCard {...steps.upload} />
          ) : steps.stopWaiting ? (
            <WaitCard words="信号不太好，还在等" label={GO_ON} stop={steps.stopWaiting} />
          ) : (
            steps.isWorking && (
              <ActivityIndicator size="large" accessibilityLabel="正在处理" color={colors.text} />
            )
          )}
        </View>
      )}
      {steps.isCameraOpen && <PublishCamera onClose={steps.closeCamera} onCapture={steps.capture} />}
    </KeyboardAvoidingView>
  )
}

/**
 * Taken from the hook's result, so the card follows any change there; the empty case is removed
 * because the card is drawn only during an upload. It counts the file under way: with 0 of 3
 * arrived it reads 1/3, and with all 3 arrived the minimum holds it at 3/3 instead of 4/3.
 */
type UploadCardProps = NonNullable<ReturnType<typeof usePublishSteps>['upload']>

/** Over a weak signal this takes minutes. */
const UploadCard = ({arrived, count, stop}: UploadCardProps) => (
  <WaitCard words={`正在上传 ${Math.min(arrived + 1, count)}/${count}`} label="停止上传" stop={stop} />
)

/**
 * Shared by uploading and by waiting on a weak signal. The live region has Android's screen reader
 * speak the words again when they change, such as the count of files.
 */
function WaitCard({words, label, stop}: {words: string; label: string; stop: () => void}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.wait, {backgroundColor: colors.surface}]}>
      <ActivityIndicator size="large" color={colors.text} />
      <Text accessibilityLiveRegion="polite" style={[type(17, '600'), {color: colors.text}]}>
        {words}
      </Text>
      <Button soft label={label} onPress={stop} style={styles.stop} />
    </View>
  )
}

/** The tab has no page of its own: links to it open the flow. */
export function PublishShortcut() {
  const router = useRouter()
  // The callback has to keep its identity, or the focus effect would run again after every render.
  // replace leaves no empty tab page in the history for back to land on.
  useFocusEffect(useCallback(() => router.replace('/publish-flow'), [router]))
  return null
}

/**
 * zIndex orders the busy layer among its siblings, and elevation does so on Android, where a
 * raised view could otherwise lie above it.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  draft: {minWidth: 52, minHeight: 44, alignItems: 'center', justifyContent: 'center'},
  busy: {
    ...StyleSheet.absoluteFill,
    zIndex: 200,
    elevation: 200,
    alignItems: 'center',
    justifyContent: 'center',
  },
  shade: {backgroundColor: 'rgba(128, 128, 128, 0.16)'},
  wait: {minWidth: 220, alignItems: 'center', gap: 16, padding: 24, borderRadius: radii.panel},
  stop: {alignSelf: 'stretch'},
})

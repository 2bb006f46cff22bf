/*
 * Offers three ways to begin a publication: voice, text or photo. All state belongs to the caller.
 */
import {View} from 'react-native'
import {formatDurationMs} from '@/api/schema/duration-text'
import {Button} from '@/shell/button'

type PublishEntryProps = {
  recording: boolean
  busy: boolean
  duration: number
  onRecord: () => void
  onText: () => void
  onPhoto: () => void
}

/**
 * onRecord both starts and stops, so the caller must tell which by recording. Text and photo are
 * barred meanwhile; the record button stays usable to stop.
 */
export function PublishEntry({recording, busy, duration, onRecord, onText, onPhoto}: PublishEntryProps) {
  return (
    <View style={{flex: 1, justifyContent: 'center', gap: 16, padding: 16}}>
      <Button
        label={recording ? `结束录音 ${formatDurationMs(duration)}` : '开始录音'}
        busy={busy}
        onPress={onRecord}
      />
      <Button soft label="文字填写" disabled={busy || recording} onPress={onText} />
      <Button soft label="拍照添加" disabled={busy || recording} onPress={onPhoto} />
    </View>
  )
}

/*
 * Lets a party pick, preview, retry and remove evidence while filling in a form. It holds no state
 * of its own: the list, the previewed item and the running uploads live in the evidence object
 * from useRefundEvidence, and each button calls back into that. The attached assets are only
 * passed through, to count towards the limits when picking and to tell drafts from handed-in files
 * when removing. While an item is previewed, the preview takes the place of the whole editor.
 */
import {Image} from 'expo-image'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {RefundAsset} from '@/api/schema/refund'
import {Button} from '@/shell/controls/button'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {RefundMediaPreview} from './refund-media-preview'
import type {EvidenceOrigin, RefundEvidence, RefundEvidenceItem} from './use-refund-evidence'

/**
 * Pairs rather than a record, to fix the order of the buttons. The first value is handed to pick
 * as it is and decides between album and camera.
 */
const origins: [EvidenceOrigin, string][] = [
  ['album', '从相册选择'],
  ['photo', '拍照'],
  ['video', '录视频'],
]

type RefundEvidenceEditorProps = {
  evidence: RefundEvidence
  /** What this party has handed in before, which counts. */
  attached?: RefundAsset[]
  disabled: boolean
}

/** Adds photos and a film to a form, and shows how far each has come. */
export function RefundEvidenceEditor({evidence, attached = [], disabled}: RefundEvidenceEditorProps) {
  const {colors} = useAppTheme()
  // isPicking covers the whole time from choosing to adding, including the preparation of the
  // file, and not only the time the picker is open.
  const {items, isPicking, previewed, preview} = evidence

  // Uploads go on behind the preview, since their state is kept in the hook and not in the rows.
  // The previewed item is a snapshot from the moment of the tap; that suffices because later
  // changes touch its status, progress, error and asset, but not its uri or media type.
  if (previewed)
    return (
      <View style={styles.editor}>
        <Button
          soft
          label="返回凭证列表"
          disabled={disabled}
          onPress={() => preview(undefined)}
          style={styles.origin}
          labelStyle={styles.buttonText}
        />
        <RefundMediaPreview source={previewed} mediaType={previewed.mediaType} />
      </View>
    )
  // All three origin buttons are disabled during a pick, so a second one can't start from here,
  // while the album button alone changes its label.
  return (
    <View style={styles.editor}>
      <View style={styles.words}>
        <Text role="heading" style={[type(17, '600'), {color: colors.text}]}>
          照片／视频凭证
        </Text>
        <Text style={[type(14), {color: colors.secondaryText}]}>
          最多6张图片（每张10MB）和1段视频（60秒、50MB以内）。仅订单双方及平台审核人员可查看。
        </Text>
      </View>
      <View style={styles.origins}>
        {origins.map(([origin, label]) => (
          <Button
            key={origin}
            soft
            label={origin === 'album' && isPicking ? '正在选择…' : label}
            disabled={disabled || isPicking}
            onPress={() => void evidence.pick(origin, attached)}
            style={styles.origin}
            labelStyle={styles.buttonText}
          />
        ))}
      </View>
      {items.map((item, index) => (
        <EvidenceRow
          key={item.key}
          item={item}
          number={index + 1}
          evidence={evidence}
          attached={attached}
          disabled={disabled}
          onPreview={() => preview(item)}
        />
      ))}
    </View>
  )
}

type EvidenceRowProps = {
  item: RefundEvidenceItem
  /**
   * The place in the list, counted from 1. It shifts when an earlier item is removed, so the
   * stable item key identifies the row instead.
   */
  number: number
  evidence: RefundEvidence
  attached: RefundAsset[]
  disabled: boolean
  onPreview: () => void
}

/**
 * Previewing stays possible when the form is disabled; retry and removal do not. Removal is also
 * blocked in every row while one is running.
 */
function EvidenceRow({item, number, evidence, attached, disabled, onPreview}: EvidenceRowProps) {
  const {colors} = useAppTheme()
  // Besides colour and the retry button, this switches the live region: a failure is announced by
  // screen readers, while the changing upload percentage is not.
  const hasFailed = item.status === 'failed'
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`预览凭证${number}`}
        onPress={onPreview}
        style={({pressed}) => [styles.thumbnail, {backgroundColor: colors.elevated}, pressed && underFinger]}
      >
        {item.mediaType === 'image' ? (
          <Image source={item.uri} cachePolicy="none" contentFit="cover" style={StyleSheet.absoluteFill} />
        ) : (
          <Text style={[type(13), {color: colors.text}]}>▶ 视频</Text>
        )}
      </Pressable>
      <View style={styles.state}>
        <Text
          accessibilityLiveRegion={hasFailed ? 'polite' : 'none'}
          style={[type(15), {color: hasFailed ? colors.destructiveText : colors.secondaryText}]}
        >
          {stateOf(item)}
        </Text>
        <View style={styles.rowButtons}>
          {hasFailed && (
            <RowButton label="重试上传" disabled={disabled} onPress={() => void evidence.retry(item)} />
          )}
          <RowButton
            label="删除"
            disabled={disabled || evidence.isRemoving}
            onPress={() => void evidence.remove(item, attached)}
          />
        </View>
      </View>
    </View>
  )
}

/**
 * Progress is a fraction from 0 to 1, so 0.456 reads as 上传中 46%. A failure without a text of its
 * own, or with an empty one, falls back to 上传失败.
 */
function stateOf({status, error, progress}: RefundEvidenceItem) {
  if (status === 'ready') return '已上传'
  return status === 'failed' ? error || '上传失败' : `上传中 ${Math.round(progress * 100)}%`
}

/**
 * Shares the look of the two row actions; its minimum height of 44 keeps them easy to hit beside
 * the 64-point thumbnail.
 */
const RowButton = (props: {label: string; disabled: boolean; onPress: () => void}) => (
  <Button soft {...props} style={styles.rowButton} labelStyle={styles.buttonText} />
)

const styles = StyleSheet.create({
  editor: {gap: 14},
  words: {gap: 4},
  origins: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  origin: {minHeight: 48, paddingHorizontal: 14, flexGrow: 1, borderRadius: radii.control},
  buttonText: {fontSize: 15, lineHeight: 22, fontWeight: '600'},
  row: {flexDirection: 'row', alignItems: 'center', gap: 14},
  thumbnail: {
    width: 64,
    height: 64,
    borderRadius: radii.badge,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  state: {flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10},
  rowButtons: {flexDirection: 'row', gap: 8, marginLeft: 'auto'},
  rowButton: {minHeight: 44, paddingHorizontal: 14, borderRadius: radii.control},
})

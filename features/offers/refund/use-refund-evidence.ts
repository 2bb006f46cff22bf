/*
 * Keeps the evidence for a refund form: picks a file, checks it, lists it and uploads it at once,
 * with one abort controller for each running upload. The items state is what the form shows, while
 * the ref of controllers lets removal and unmounting stop requests. Files exist in two places, on
 * the device and as drafts on the server, and each way out of the list treats them differently.
 * Removal and unmounting delete drafts, whereas handedIn must be called after a successful send so
 * that they are kept.
 */
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {deleteRefundDraftAsset, uploadRefundAsset} from '@/api/refunds'
import type {RefundAsset} from '@/api/schema/refund'
import {MAX_REFUND_IMAGES, MAX_REFUND_VIDEOS, refundMediaError} from '@/api/schema/refund-rules'
import {failureText} from '@/api/wire/failure-text'
import {takeOrTell} from '@/features/media/take/take-or-tell'
import {chooseMedia, discardMedia} from '@/platform/camera/media'
import {forSending} from '@/platform/pictures/for-sending'
import {useAction} from '@/shell/controls/use-action'
import {showDialog} from '@/shell/windows/dialog'

export type RefundEvidenceItem = {
  /**
   * Made on the device and stable across retries; it links the item to its controller, as an asset
   * id exists only after the upload.
   */
  key: string
  uri: string
  mediaType: 'image' | 'video'
  mimeType: string
  fileName: string
  status: 'uploading' | 'ready' | 'failed'
  progress: number
  error?: string
  /** The draft on the server, once it lies there. */
  asset?: RefundAsset
}

export type EvidenceOrigin = 'album' | 'photo' | 'video'
export type RefundEvidence = ReturnType<typeof useRefundEvidence>

const limits = {image: MAX_REFUND_IMAGES, video: MAX_REFUND_VIDEOS}
/**
 * Caps filming with the camera. A film from the album is instead measured afterwards, when its
 * duration goes to refundMediaError.
 */
const MAX_FILM_SECONDS = 60

const refusals = {camera: '请在系统设置中允许拍摄凭证', microphone: '录制视频需要麦克风权限'}

/** Photos and films that somebody adds to a refund. Each is sent as soon as it is there, beside the others. */
export function useRefundEvidence(bookingId: string) {
  const [items, setItems] = useState<RefundEvidenceItem[]>([])
  /** Shown large, in place of the others. */
  const [previewed, preview] = useState<RefundEvidenceItem>()
  // A ref, because controllers must be reachable at once from running code and a change to them
  // needs no render.
  const uploads = useRef(new Map<string, AbortController>())

  // Works on the latest list, so uploads that run side by side don't overwrite each other's
  // progress. A key that has left the list changes nothing.
  const change = (key: string, part: Partial<RefundEvidenceItem>) =>
    setItems((all) => all.map((item) => (item.key === key ? {...item, ...part} : item)))

  async function upload(item: RefundEvidenceItem) {
    // One upload per key: a second tap on retry ends here while the first is still running.
    if (uploads.current.has(item.key)) return
    const control = new AbortController()
    const {signal} = control
    uploads.current.set(item.key, control)
    // On a retry this clears the old error and starts the percentage again at 0.
    change(item.key, {status: 'uploading', progress: 0, error: undefined})
    try {
      const asset = await uploadRefundAsset(
        bookingId,
        item,
        (progress) => signal.aborted || change(item.key, {progress}),
        signal,
      )
      // An abort can come too late to stop the server from storing the file. The item is then gone
      // from the form, so the new draft is deleted rather than shown.
      if (signal.aborted) deleteDraft(asset)
      else change(item.key, {status: 'ready', progress: 1, asset})
    } catch (error) {
      // An aborted upload is no failure to report, because whoever aborts also takes the item off
      // the list.
      if (!signal.aborted) change(item.key, {status: 'failed', error: failureText(error, '上传失败')})
    } finally {
      uploads.current.delete(item.key)
    }
  }

  /** For drafts that nobody waits for. */
  const deleteDraft = (asset: RefundAsset) =>
    void deleteRefundDraftAsset(bookingId, asset.id).catch((error: unknown) =>
      console.warn('[refunds] draft not deleted', error),
    )

  const picking = useAction(
    '无法添加凭证',
    async (origin: EvidenceOrigin, attached: Pick<RefundAsset, 'mediaType'>[]) => {
      const media = await pick(origin)
      // Nothing was chosen or taken, which ends the pick without a message.
      if (!media) return
      const mediaType = media.type === 'video' ? 'video' : 'image'
      // Earlier evidence counts together with the items in the form, failed ones included, and
      // images apart from videos. With a limit of 6, four attached images and two new ones leave
      // no room for another.
      const known = [...attached, ...items].filter((one) => one.mediaType === mediaType)
      if (known.length >= limits[mediaType]) {
        discardMedia(media.uri)
        return showDialog('数量已达上限', '每方累计最多6张图片和1段视频')
      }
      // Small print must stay readable.
      const file = await forSending(media, {fullSize: true})
      // Checks the prepared file, not the chosen one, since its size is what will be sent.
      const error = refundMediaError(mediaType, file.size, file.durationMs)
      if (error) {
        discardMedia(file.uri)
        throw new Error(error)
      }
      const item: RefundEvidenceItem = {
        key: `${Date.now()}-${Math.random()}`,
        uri: file.uri,
        mediaType,
        mimeType: file.mimeType,
        fileName: mediaType === 'video' ? file.name : 'evidence.jpg',
        status: 'uploading',
        progress: 0,
      }
      // The item is listed before its upload starts, so that the first progress report finds it.
      setItems((all) => [...all, item])
      void upload(item)
    },
  )

  const removal = useAction('删除失败', async (item: RefundEvidenceItem, attached: RefundAsset[]) => {
    const {key, asset, uri} = item
    // What was handed in without an answer belongs to the refund, and only leaves the form.
    const isDraft = asset && !attached.some(({id}) => id === asset.id)
    // The server comes first: if the deletion fails, the item and its local file stay, and the
    // removal can be tried again.
    if (isDraft) await deleteRefundDraftAsset(bookingId, asset.id)
    uploads.current.get(key)?.abort()
    setItems((all) => all.filter((item) => item.key !== key))
    discardMedia(uri)
  })

  // Clears items on the device only and leaves server drafts alone, which is why it serves for
  // handing in as well as for clearing.
  function drop(gone: RefundEvidenceItem[]) {
    preview(undefined)
    for (const {key, uri} of gone) {
      uploads.current.get(key)?.abort()
      discardMedia(uri)
    }
    setItems((all) => all.filter(({key}) => !gone.some((item) => item.key === key)))
  }

  // Photos of somebody's home must not stay on the server for a request that was never made.
  const clear = useEffectEvent(() => {
    // Only finished uploads have an asset to delete here. Those still running are aborted by drop,
    // and upload deletes any draft that arrives regardless. After handedIn the list is empty, so
    // unmounting leaves the submitted evidence in place.
    for (const {asset} of items) if (asset) deleteDraft(asset)
    drop(items)
  })
  // The effect event sees the items as they are at unmount; a plain closure with no dependencies
  // would still hold the empty list of the first render.
  useEffect(() => () => clear(), [])

  return {
    items,
    previewed,
    preview,
    isPicking: picking.busy,
    isUploading: items.some(({status}) => status === 'uploading'),
    /** Not all that was added lies on the server. */
    isPending: picking.busy || items.some(({status}) => status !== 'ready'),
    assetIds: items.flatMap(({asset}) => asset?.id ?? []),
    pick: picking.run,
    retry: upload,
    remove: removal.run,
    isRemoving: removal.busy,
    // Finished and failed items stay in the form; only those still on their way are aborted and
    // removed.
    stopUploads: () => drop(items.filter(({status}) => status === 'uploading')),
    /** Once the items belong to the refund. */
    handedIn: () => drop(items),
  }
}

/**
 * An empty choice from the album gives undefined, which the caller takes as a cancelled pick. Only
 * the first chosen file is used.
 */
const pick = async (origin: EvidenceOrigin) =>
  origin === 'album'
    ? (await chooseMedia(['image', 'video']))[0]
    : takeOrTell(origin === 'photo' ? 'image' : 'video', {maxSeconds: MAX_FILM_SECONDS, messages: refusals})

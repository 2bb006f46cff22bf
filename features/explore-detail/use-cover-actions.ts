/*
 * Two actions share one order of steps: ask whether the device allows the operation, capture the
 * mounted cover, then pass the picture on to be saved or shared.
 */
import type {RefObject} from 'react'
import type {View} from 'react-native'
import {canShareFiles, shareImage} from '@/platform/share'
import {captureView, maySavePictures, savePicture} from '@/platform/view-picture'
import {showDialog} from '@/shell/dialog'
import {useAction} from '@/shell/use-action'

/** Saves or sends the cover as a picture. */
export function useCoverActions(cover: RefObject<View | null>, title: string) {
  async function captureCover() {
    if (!cover.current) throw new Error('封面还未准备好')
    return captureView(cover.current)
  }

  const save = useAction('保存失败', async () => {
    // The check precedes the capture, so a refusal ends in a dialog and no picture is taken.
    if (!(await maySavePictures())) return showDialog('需要相册权限', '允许访问相册后才能保存分享封面。')
    const place = await savePicture(await captureCover(), title)
    showDialog('已保存', place === 'library' ? '分享封面已保存到相册。' : '分享封面已下载到这台设备。')
  })
  const share = useAction('分享失败', async () => {
    if (!(await canShareFiles())) return showDialog('暂不支持分享', '当前设备无法调用系统分享。')
    await shareImage(await captureCover(), '分享详情封面')
  })

  // A running share sets busy but not saving.
  return {saving: save.busy, busy: save.busy || share.busy, saveCover: save.run, shareCover: share.run}
}

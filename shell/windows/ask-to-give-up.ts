import {useBackToClose} from '@/platform/screen/back'
import {showDialog} from './dialog'

/** Asks before a page closes on which something was changed. */
export const askToGiveUp = (giveUp: () => void) =>
  showDialog('放弃修改？', '修改还没有保存。', [
    {text: '继续编辑', style: 'cancel'},
    {text: '放弃修改', style: 'destructive', onPress: giveUp},
  ])

/** Leaves a page by its arrow or the phone's key: after that question if it was changed, and not while it is saved. */
export function useLeaveEdited(isEdited: boolean, isSaving: boolean, goBack: () => void) {
  function leave() {
    if (isSaving) return
    if (isEdited) askToGiveUp(goBack)
    else goBack()
  }
  useBackToClose(isEdited || isSaving, leave)
  return leave
}

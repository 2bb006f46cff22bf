import {showDialog} from '@/shell/windows/dialog'

/** Asks before what the camera has just taken goes: it is nowhere else. */
export const askToDrop = (drop: () => void) =>
  showDialog('放弃刚拍的内容？', '返回后，刚拍的照片或视频不会保留。', [
    {text: '继续编辑', style: 'cancel'},
    {text: '放弃', style: 'destructive', onPress: drop},
  ])

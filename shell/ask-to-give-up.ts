import {showDialog} from './dialog'

/** Asks before a page closes on which something was changed. */
export const askToGiveUp = (giveUp: () => void) =>
  showDialog('放弃修改？', '修改还没有保存。', [
    {text: '继续编辑', style: 'cancel'},
    {text: '放弃修改', style: 'destructive', onPress: giveUp},
  ])

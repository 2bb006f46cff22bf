import {showDialog} from '@/shell/windows/dialog'

/** Asks a host before a stream ends for everybody who watches it. */
export const askToEnd = (end: () => void) =>
  showDialog('结束直播？', '结束后观众将无法继续观看。', [
    {text: '继续直播', style: 'cancel'},
    {text: '结束直播', style: 'destructive', onPress: end},
  ])

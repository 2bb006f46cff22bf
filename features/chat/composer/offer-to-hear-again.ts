import {toApiError} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {showDialog} from '@/shell/windows/dialog'

/** After a recording could not be turned into text. Where only the signal was missing, nobody has to say it again. */
export function offerToHearAgain(
  error: unknown,
  fallback: string,
  hear: () => void,
  drop: () => void,
  lastLine = '',
) {
  const {kind} = toApiError(error)
  const isWorthIt = kind === 'network' || kind === 'server'
  if (!isWorthIt) drop()
  showDialog(
    '语音识别失败',
    `${failureText(error, fallback)}\n${lastLine}`.trim(),
    isWorthIt
      ? [
          // Neither is the way back: that would throw away what was said.
          {text: '重试', onPress: hear},
          {text: '不要了', style: 'destructive', onPress: drop},
        ]
      : [],
  )
}

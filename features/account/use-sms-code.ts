/*
 * Gives a button its label, its action and whether it is available, all from one countdown and the
 * state of the request.
 */
import {useEffect, useState} from 'react'
import {requestSmsCode} from '@/api/account'
import {showDialog} from '@/shell/dialog'
import {useAction} from '@/shell/use-action'
import {isPhone} from './login-form'

const SECONDS_BETWEEN_CODES = 60

/** Asks for SMS codes, one a minute. */
export function useSmsCode(phone: string) {
  const [countdown, setCountdown] = useState(0)
  // The countdown starts only after the request has succeeded, so a failed one can be repeated
  // without waiting.
  const {busy: sending, run: request} = useAction('暂时无法发送', async () => {
    await requestSmsCode(phone)
    setCountdown(SECONDS_BETWEEN_CODES)
    showDialog('验证码已发送', '请查看手机短信。开发环境启用短信调试模式时，验证码会输出在后端日志中。')
  })
  const available = isPhone(phone) && !sending && countdown === 0

  useEffect(() => {
    if (countdown === 0) return
    // Each timer takes off one second, and the new value sets the next one, from 60 down to 0,
    // where it stops.
    const tick = setTimeout(() => setCountdown(countdown - 1), 1000)
    return () => clearTimeout(tick)
  }, [countdown])

  const label = countdown > 0 ? `${countdown}s` : sending ? '发送中' : '获取验证码'
  return {available, label, request}
}

import {Linking} from 'react-native'
import {showDialog} from './dialog'

/** Hands a feedback to the mail app, and tells the person when there is none or no address to write to. */
export async function openFeedbackMail(text: string) {
  const address = process.env.EXPO_PUBLIC_SUPPORT_EMAIL
  if (!address) return showDialog('暂时无法打开邮件', '这里还没有设置客服邮箱。')
  try {
    const [subject, body] = ['Ruvelo用户反馈', text].map(encodeURIComponent)
    // Android hides other apps from the question whether a link can be opened, so only the attempt tells.
    await Linking.openURL(`mailto:${address}?subject=${subject}&body=${body}`)
  } catch (error) {
    console.warn('[feedback] mail not opened', error)
    showDialog('暂时无法打开邮件', '请稍后再试，或直接联系平台客服。')
  }
}

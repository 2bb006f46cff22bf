import {type Media, takeMedia} from '@/platform/camera/media'
import {showDialog} from '@/shell/windows/dialog'
import {noteCamera} from './left-photo'

const devices = {camera: '相机', microphone: '麦克风'}
export type Device = keyof typeof devices

/** Tells that the person, or their phone, does not let the app use something. */
export const tellRefused = (
  device: Device,
  message = `请在系统设置中允许Ruvelo使用${devices[device]}后再试。`,
) => showDialog(`需要${devices[device]}权限`, message)

type Options = {
  maxSeconds?: number
  messages?: {[device in Device]?: string}
  /** Where it is sent, also when the phone has ended the app meanwhile. */
  chatId?: string
}

/** Lets the person take a photo or a film. Nothing comes back when they leave the camera, or when it is refused, which they are told. */
export async function takeOrTell(
  type: 'image' | 'video',
  {maxSeconds = 0, messages = {}, chatId}: Options = {},
): Promise<Media | undefined> {
  const forget = noteCamera(chatId)
  const {media, refused} = await takeMedia(type, maxSeconds).finally(forget)
  if (refused) tellRefused(refused, messages[refused])
  return media
}

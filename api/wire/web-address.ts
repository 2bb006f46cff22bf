import {requireApiUrl} from './environment'

/** Where the app's pages lie on the web. Unless it is set, the app's own server has them. */
export const webAddress = () => new URL(process.env.EXPO_PUBLIC_WEB_URL || requireApiUrl()).origin

export const profileAddress = (userId: string) => `${webAddress()}/profile/${encodeURIComponent(userId)}`

/** The address of a picture that a phone's camera reads as this text. Unless another one is set, the app's own server draws it. */
export const qrPicture = (text: string) =>
  `${process.env.EXPO_PUBLIC_QR_URL || new URL(requireApiUrl()).origin}/v1/create-qr-code/?size=240x240&data=${encodeURIComponent(text)}`

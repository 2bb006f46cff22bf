/** Browsers know of cameras and microphones only on pages that came over HTTPS or from the same machine. */
export function requireSecurePage() {
  if (globalThis.isSecureContext === false) throw new Error('请用 HTTPS 地址打开，浏览器才允许录音和拍摄。')
}

/** Asks the person when needed, and fails when they refuse. */
export async function openDevices(wanted: MediaStreamConstraints): Promise<MediaStream> {
  requireSecurePage()
  return navigator.mediaDevices.getUserMedia(wanted)
}

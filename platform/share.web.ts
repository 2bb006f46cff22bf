import {Linking} from 'react-native'

type ShareOutcome = 'shared' | 'copied'

/** A person who leaves the share sheet without sharing has not met a failure. */
async function openSheet(content: ShareData) {
  try {
    await navigator.share(content)
  } catch (error) {
    if (!(error instanceof DOMException && error.name === 'AbortError')) throw error
  }
}

export async function shareText(text: string): Promise<ShareOutcome> {
  if ('share' in navigator) {
    await openSheet({text})
    return 'shared'
  }
  await copyText(text)
  return 'copied'
}

export async function copyText(text: string) {
  try {
    return await navigator.clipboard.writeText(text)
  } catch {
    // Not every browser and page may use the clipboard, but they all can copy a selection.
  }
  const field = document.createElement('textarea')
  field.value = text
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  if (!copied) throw new Error('浏览器不允许复制。')
}

const image = (content: BlobPart[] = [], type = 'png') =>
  new File(content, `ruvelo.${type}`, {type: `image/${type}`})

export const canShareFiles = async () => 'canShare' in navigator && navigator.canShare({files: [image()]})

export async function shareImage(address: string, title: string, type?: 'png' | 'jpeg') {
  const answer = await fetch(address)
  await openSheet({title, files: [image([await answer.blob()], type)]})
}

export const openFile = (address: string, _type?: string) => Linking.openURL(address)

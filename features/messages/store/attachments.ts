/*
 * Checks a file's size against a limit and makes a message's attachment from it.
 */
import type {MessageAttachment} from '@/api/schema/message'
import type {Media} from '@/platform/camera/media'
import {showDialog} from '@/shell/windows/dialog'

/** In megabytes. */
export const LARGEST_FILE = 100

/**
 * Exactly the limit still passes: 100 megabytes are 104857600 bytes, and one more is too large. An
 * unknown size counts as 0 and passes too.
 */
export const isLarger = ({size = 0}: {size?: number}, megabytes: number) => size > megabytes * 1024 * 1024

export const tellTooLarge = ({name}: {name: string}, megabytes = LARGEST_FILE) =>
  showDialog('文件过大', `${name} 超过 ${megabytes} MB，暂时无法发送。`)

/** What a message carries of a chosen or taken file. */
export const attachmentOf = (
  kind: 'photo' | 'video' | 'media' | 'file',
  {uri, type, name, mimeType, size, width, height, durationMs}: Media,
  index = 0,
): MessageAttachment => ({
  id: `${kind}-${Date.now()}-${index}`,
  type: kind === 'file' ? 'file' : type,
  uri,
  name,
  mimeType,
  size: size || undefined,
  width: width || undefined,
  height: height || undefined,
  duration: durationMs,
})

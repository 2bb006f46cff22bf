/*
 * Maps a source to the function that gathers its media and turns the result into attachments for
 * the assistant. Camera captures pass through a helper that gives them a fixed file name, and
 * turns a capture without media into an empty list, so that the final mapping needs no special
 * case.
 */
import type {AssistAttachment} from '@/api/schema/assistant'
import type {AttachmentSource} from '@/features/chat/composer/tell-not-chosen'
import {chooseOrTell} from '@/features/media/take/choose-or-tell'
import {readyToSend} from '@/features/media/take/ready-to-send'
import {takeOrTell} from '@/features/media/take/take-or-tell'
import {chooseFiles, type Media} from '@/platform/camera/media'
import {MAX_ATTACHMENTS} from './attachment-rules'

const MAX_FILM_SECONDS = 60

const choose: Record<AttachmentSource, () => Promise<Media[]>> = {
  photo: async () => taken('照片.jpg', await takeOrTell('image')),
  video: async () => taken('视频.mp4', await takeOrTell('video', {maxSeconds: MAX_FILM_SECONDS})),
  media: async () => readyToSend(await chooseOrTell(['image', 'video'], MAX_ATTACHMENTS)),
  file: async () => (await chooseFiles()).map((file) => ({...file, type: 'file'})),
}

const taken = async (name: string, media?: Media) =>
  media ? (await readyToSend([media])).map((ready) => ({...ready, name})) : []

/**
 * The index keeps ids apart when several files of one batch share the same millisecond, and
 * durationMs leaves under the name duration.
 */
export const chooseAttachments = async (source: AttachmentSource): Promise<AssistAttachment[]> =>
  (await choose[source]()).map(({durationMs, ...file}, index) => ({
    ...file,
    id: `assist-${source}-${Date.now()}-${index}`,
    duration: durationMs,
  }))

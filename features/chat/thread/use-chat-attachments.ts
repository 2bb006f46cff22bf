/*
 * Gets photos, videos or files from the source asked for, checks their sizes and hands them on as
 * attachments. All four returned functions run one shared action that differs only by its source.
 */
import type {MessageAttachment} from '@/api/schema/message'
import {type AttachmentSource, tellNotChosen} from '@/features/chat/composer/tell-not-chosen'
import {chooseOrTell} from '@/features/media/take/choose-or-tell'
import {takeOrTell} from '@/features/media/take/take-or-tell'
import {attachmentOf, isLarger, LARGEST_FILE, tellTooLarge} from '@/features/messages/store/attachments'
import {chooseFiles, type Media} from '@/platform/camera/media'
import {useAction} from '@/shell/controls/use-action'

const MOST_FILES = 9
/** In megabytes. It becomes smaller before it is sent. */
const LARGEST_FILM = 500
const LONGEST_FILM_S = 60

/**
 * The library is told the limit beforehand. The file chooser is not, so of 12 chosen files the
 * first 9 are kept.
 */
const choose: Record<AttachmentSource, (chatId: string) => Promise<Media[]>> = {
  photo: async (chatId) => listed(await takeOrTell('image', {chatId})),
  video: async (chatId) => listed(await takeOrTell('video', {maxSeconds: LONGEST_FILM_S, chatId})),
  media: () => chooseOrTell(['image', 'video'], MOST_FILES),
  file: async () => (await chooseFiles()).slice(0, MOST_FILES),
}

/**
 * Makes a single take look like a choice of many; nothing taken becomes an empty list.
 */
const listed = (media?: Media) => (media ? [media] : [])

/** Takes or chooses what a message carries. Whatever goes wrong is told. */
export function useChatAttachments(chatId: string, send: (attachments: MessageAttachment[]) => void) {
  const {run} = useAction(tellNotChosen, async (source: AttachmentSource) => {
    const chosen = await choose[source](chatId)
    // A video gets the higher limit unless it was picked as a file.
    const limitOf = ({type}: Media) => (source !== 'file' && type === 'video' ? LARGEST_FILM : LARGEST_FILE)
    // One item that is too large holds back the whole choice, so a message never goes out with a
    // part of it.
    const tooLarge = chosen.find((media) => isLarger(media, limitOf(media)))
    if (tooLarge) return tellTooLarge(tooLarge, limitOf(tooLarge))
    // An empty choice sends nothing.
    if (chosen.length) send(chosen.map((media, index) => attachmentOf(source, media, index)))
  })
  return {
    takePhoto: () => void run('photo'),
    recordVideo: () => void run('video'),
    pickFromLibrary: () => void run('media'),
    pickFiles: () => void run('file'),
  }
}

import type {MessageAttachment} from '@/api/schema/message'
import {TaskImagePreview} from '@/features/media/view/task-image-preview'
import {isMediaAttachment} from './message-attachments'

export type OpenMedia = {attachments: MessageAttachment[]; id: string}

/** Shows the pictures and films of a chat over the whole screen, from the pressed one on. */
export function MessageMediaViewer({open, onClose}: {open?: OpenMedia; onClose: () => void}) {
  const media = open?.attachments.filter(isMediaAttachment) ?? []
  return (
    <TaskImagePreview
      open={media.length > 0}
      sources={media.map(({type, uri, name}) => (type === 'video' ? {film: uri, name} : uri))}
      initialIndex={Math.max(
        0,
        media.findIndex(({id}) => id === open?.id),
      )}
      onClose={onClose}
    />
  )
}

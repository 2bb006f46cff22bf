import {AbilityChatCard, BookingChatCard} from '@/features/chat/subjects/share-cards'
import {
  type AbilityShare,
  type BookingShare,
  parseAbilityShare,
  parseBookingShare,
} from '@/features/messages/conversations/share-texts'

type MessageShare = {ability?: AbilityShare; booking?: BookingShare}

/** The offer or booking that a text stands for. */
export function messageShare(content: string): MessageShare | undefined {
  const share = {ability: parseAbilityShare(content), booking: parseBookingShare(content)}
  return share.ability || share.booking ? share : undefined
}

type MessageCardProps = MessageShare & {senderId?: string; onLongPress: () => void}

/** A shared offer or booking, in place of its text. */
export function MessageCard({ability, booking, ...message}: MessageCardProps) {
  if (ability) return <AbilityChatCard ability={ability} {...message} />
  return booking && <BookingChatCard booking={booking} {...message} />
}

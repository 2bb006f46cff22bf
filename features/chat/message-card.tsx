/*
 * Recognises texts that stand for a shared offer or booking, and draws them as a card. A caller
 * passes the result of messageShare on to MessageCard.
 */
import {StyleSheet, Text, View} from 'react-native'
import {
  type AbilityShare,
  type BookingShare,
  parseAbilityShare,
  parseBookingShare,
} from '@/features/conversations/share-texts'
import {type, useAppTheme} from '@/shell/theme'

export type MessageShare = {ability?: AbilityShare; booking?: BookingShare}

/** The offer or booking that a text stands for. */
export function messageShare(content: string): MessageShare | undefined {
  // Both parsers see every text. If neither finds anything the result is undefined, which tells
  // the caller to show it as plain text.
  const share = {ability: parseAbilityShare(content), booking: parseBookingShare(content)}
  return share.ability || share.booking ? share : undefined
}

type MessageCardProps = MessageShare & {senderId?: string; onLongPress: () => void}

/** A shared offer or booking, in place of its text. */
export function MessageCard({ability, booking}: MessageCardProps) {
  // If both are present, the ability gives the title, and the schedule only fills in for a missing
  // location.
  const {colors} = useAppTheme()
  return (
    <View style={[styles.card, {backgroundColor: colors.surface}]}>
      <Text style={[type(18, '600'), {color: colors.text}]}>{(ability ?? booking)?.title}</Text>
      <Text style={[type(14), {color: colors.secondaryText}]}>{ability?.location ?? booking?.schedule}</Text>
    </View>
  )
}

const styles = StyleSheet.create({card: {width: 240, padding: 20, gap: 8, borderRadius: 16}})

import {useQuery} from '@tanstack/react-query'
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {abilityQuery} from '@/api/queries/abilities'
import {bookingQuery} from '@/api/queries/bookings'
import type {Ability} from '@/api/schema/ability'
import type {AbilityBooking} from '@/api/schema/booking'
import {PublicationCard} from './publication-card'

/** Lists ask for a record for each row, and can do without it. */
export const readForRow = {staleTime: 5 * 60 * 1000, retry: false}

export const useBooking = (bookingId: string) => useQuery({...bookingQuery(bookingId), ...readForRow}).data

/** The offer of a booking, with the title and price that were agreed on: its services have their own. */
export const useBookedOffer = (booking?: AbilityBooking) =>
  useQuery({
    ...abilityQuery(booking?.abilityId),
    ...readForRow,
    select(offer): Ability {
      if (!booking) return offer
      const {title, unitPrice, unit} = booking
      return {...offer, title, amount: unitPrice, publication: {...offer.publication, amountUnit: unit}}
    },
  })

/** The size at which covers are made. */
const COVER = {width: 320, height: 400}

/** The card of a service offer, as wide as there is room. */
export function OfferFace({offer, width}: {offer: Ability; width: number}) {
  const scale = width / COVER.width
  return (
    <View style={{width, height: COVER.height * scale, pointerEvents: 'none'}}>
      <View style={[styles.card, {transform: [{scale}]}]}>
        <PublicationCard
          title={offer.title}
          amount={offer.amount}
          location={offer.location}
          card={offer.publication}
        />
      </View>
    </View>
  )
}

type OfferCoverProps = {
  offer?: Ability
  width: number
  accessibilityLabel: string
  /** Stands in the frame while there is no card. */
  children?: ReactNode
}

/** The card of a service offer in the size of a stamp. */
export function OfferCover({offer, width, accessibilityLabel, children}: OfferCoverProps) {
  const scale = width / COVER.width
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={accessibilityLabel}
      style={[styles.frame, {width, height: COVER.height * scale, borderRadius: 28 * scale}]}
    >
      {offer ? <OfferFace offer={offer} width={width} /> : children}
    </View>
  )
}

const styles = StyleSheet.create({
  frame: {alignItems: 'center', justifyContent: 'center', overflow: 'hidden', pointerEvents: 'none'},
  card: {...COVER, position: 'absolute', top: 0, left: 0, transformOrigin: 'top left'},
})

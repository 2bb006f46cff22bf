import type {Ability} from '@/api/schema/ability'
import {AbilitySheet} from '@/features/abilities/ability-sheet'

type AbilityBookingSheetProps = {
  ability: Ability
  /** The service that is booked; without one it is the whole offer. */
  serviceId?: string
  visible: boolean
  close: () => void
}

/** Stays mounted while its page is open, so that what was typed and a held request outlive its closing. */
export function AbilityBookingSheet({ability, visible, close}: AbilityBookingSheetProps) {
  return (
    <AbilitySheet visible={visible} close={close} title="预约服务" subtitle={ability.title}>
      {null}
    </AbilitySheet>
  )
}

import {queryOptions} from '@tanstack/react-query'
import {changed} from '@/api/changed'
import {queryClient} from '@/api/query-client'
import {fetchAbilityRefund} from '@/api/refunds'
import type {RefundCase} from '@/api/schema/refund'

/** Where a booking's refund stands, or an earlier refund of it. */
export const refundQuery = (bookingId: string, refundId?: string) =>
  queryOptions({
    queryKey: ['ability-refund', bookingId, refundId],
    queryFn: () => fetchAbilityRefund(bookingId, refundId),
  })

/** Shows what became of a refund: at once where the case is kept, then in everything that names the booking. */
export async function refundChanged(bookingId: string, answer: RefundCase) {
  const {queryKey} = refundQuery(bookingId)
  // An answer that is still on its way would bring the old state back.
  await queryClient.cancelQueries({queryKey})
  queryClient.setQueryData(queryKey, answer)
  // Nobody has to wait for the lists on a weak line.
  void changed('booking')
}

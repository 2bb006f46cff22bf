import {queryOptions} from '@tanstack/react-query'
import {fetchAbilityRefund, refundAssetUrl} from '@/api/refunds'
import {ApiError, SIGN_IN_EXPIRED} from '@/api/wire/error'
import {getAccessToken} from '@/api/wire/tokens'
import {mediaWithHeaders} from '@/platform/camera/media'

/** Where a booking's refund stands, or an earlier refund of it. */
export const refundQuery = (bookingId: string, refundId?: string) =>
  queryOptions({
    queryKey: ['ability-refund', bookingId, refundId],
    queryFn: () => fetchAbilityRefund(bookingId, refundId),
  })

/** Fetched anew each time that somebody looks: only the two parties may, and nothing stays behind. */
export const refundAssetQuery = (bookingId: string, assetId: string) =>
  queryOptions({
    queryKey: ['refund-evidence', bookingId, assetId],
    queryFn: async ({signal}) => {
      // The picture is loaded past the client, which would renew a token that has run out. This call does.
      await fetchAbilityRefund(bookingId)
      const token = await getAccessToken()
      if (!token) throw new ApiError(SIGN_IN_EXPIRED, 'authentication')
      return mediaWithHeaders(refundAssetUrl(bookingId, assetId), {Authorization: `Bearer ${token}`}, signal)
    },
    staleTime: Infinity,
    gcTime: 0,
  })

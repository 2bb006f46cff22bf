import {queryOptions, useQuery} from '@tanstack/react-query'
import {useEffect} from 'react'
import {ApiError, SIGN_IN_EXPIRED} from '@/api/error'
import {fetchAbilityRefund, refundAssetUrl} from '@/api/refunds'
import type {RefundAsset} from '@/api/schema/refund'
import {getAccessToken} from '@/api/tokens'
import {discardMedia, mediaWithHeaders} from '@/platform/media'
import {ListState} from '@/shell/list-state'
import {RefundMediaPreview} from './refund-media-preview'

/** Fetched anew each time that somebody looks: only the two parties may, and nothing stays behind. */
const sourceQuery = (bookingId: string, assetId: string) =>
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

/** Evidence that lies on the server. */
export function RefundAssetView({bookingId, asset}: {bookingId: string; asset: RefundAsset}) {
  const query = useQuery(sourceQuery(bookingId, asset.id))
  const uri = query.data?.uri

  useEffect(() => {
    if (uri) return () => discardMedia(uri)
  }, [uri])

  return (
    <ListState query={query}>
      {(source) => <RefundMediaPreview source={source} mediaType={asset.mediaType} />}
    </ListState>
  )
}

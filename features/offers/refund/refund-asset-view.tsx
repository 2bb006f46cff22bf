/*
 * Loads one piece of handed-in evidence through a query and passes the result to the preview, with
 * ListState standing in while there is nothing to show.
 */
import {useQuery} from '@tanstack/react-query'
import {useEffect} from 'react'
import {refundAssetQuery} from '@/api/queries/refunds'
import type {RefundAsset} from '@/api/schema/refund'
import {discardMedia} from '@/platform/camera/media'
import {ListState} from '@/shell/lists/list-state'
import {RefundMediaPreview} from './refund-media-preview'

/** Evidence that lies on the server. */
export function RefundAssetView({bookingId, asset}: {bookingId: string; asset: RefundAsset}) {
  const query = useQuery(refundAssetQuery(bookingId, asset.id))
  const uri = query.data?.uri

  // The cleanup runs when the uri changes and on unmount, so each loaded file is discarded once
  // its view is done with it.
  useEffect(() => {
    if (uri) return () => discardMedia(uri)
  }, [uri])

  return (
    <ListState query={query}>
      {(source) => <RefundMediaPreview source={source} mediaType={asset.mediaType} />}
    </ListState>
  )
}

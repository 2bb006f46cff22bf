import {z} from 'zod'
import {type RefundAsset, refundAssetSchema} from '@/api/schema/refund'
import {MAX_REFUND_IMAGES, MAX_REFUND_VIDEOS} from '@/api/schema/refund-rules'
import type {Account} from '@/server/accounts/accounts'
import type {Records} from '@/server/records'
import {refuse} from '@/server/refusal'

const storedAssetSchema = refundAssetSchema.extend({
  bookingId: z.string(),
  /** The MIME type. */
  type: z.string(),
  /** Handed in with a request or a reply; a draft belongs to its uploader alone. */
  attached: z.boolean(),
})
export const openRefundAssets = (records: Records) => records.collection('refund-assets', storedAssetSchema)
const limits = {image: MAX_REFUND_IMAGES, video: MAX_REFUND_VIDEOS}

export function createRefundEvidence(records: Records) {
  const assets = openRefundAssets(records)
  const of = (ids: string[]): RefundAsset[] =>
    ids.flatMap((id) => assets.get(id) ?? []).map((asset) => refundAssetSchema.parse(asset))
  return {
    of,
    /** Hands in a party's drafts beside what the refund has already, and answers the ids that are new to it. */
    attach(user: Account, bookingId: string, ids: string[], before: string[]) {
      const drafts = [...new Set(ids)]
        .filter((id) => !before.includes(id))
        .map((id) => {
          const asset = assets.get(id)
          if (asset?.uploaderId !== user.id || asset.bookingId !== bookingId || asset.attached)
            refuse(404, '有凭证已失效，请删除后重新上传。')
          return asset
        })
      const own = [...of(before), ...drafts].filter(({uploaderId}) => uploaderId === user.id)
      for (const type of ['image', 'video'] as const)
        if (own.filter(({mediaType}) => mediaType === type).length > limits[type])
          refuse(400, '每方累计最多6张图片和1段视频')
      for (const draft of drafts) assets.put({...draft, attached: true})
      return drafts.map(({id}) => id)
    },
  }
}

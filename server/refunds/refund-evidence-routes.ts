/*
 * Takes in, serves and deletes the photos and videos that back a refund. An upload is stored as a
 * file named by a random id, with a record of the same id that starts as a draft. The record
 * decides who may read the file and which Content-Type it gets; a later request, reply or
 * rejection marks it as attached, after which it can't be deleted here.
 */
import {randomUUID} from 'node:crypto'
import {mkdirSync, rmSync} from 'node:fs'
import path from 'node:path'
import {refundAssetSchema} from '@/api/schema/refund'
import {MAX_REFUND_FILE_BYTES, REFUND_VIDEO_TOO_LARGE, refundFileSizeError} from '@/api/schema/refund-rules'
import {bookingOf} from '@/server/bookings/booking-records'
import {receiveFile} from '@/server/media/receive-file'
import {found, refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {staticFiles} from '@/server/static-files'
import {openRefunds} from './refund-records'
import {openRefundAssets} from './refund-evidence'

/**
 * A match fills one of the two groups: 'image/png' gives 'image' in the first, 'video/mp4' gives
 * 'video' in the second. 'image/svg+xml' matches neither.
 */
const TYPES = /^(image)\/(?:jpe?g|png|webp|gif|heic|heif)$|^(video)\/(?:mp4|quicktime|webm|3gpp|x-m4v)$/
/** Evidence lies apart from public media: only the two parties get it, each time with their token. */
export function refundEvidenceRoutes({on, records, settings, schedule}: Server) {
  const folder = path.resolve(settings.dataDir, 'evidence')
  mkdirSync(folder, {recursive: true})
  const assets = openRefundAssets(records)
  const files = staticFiles(folder, {
    // Files lie flat in the folder, so the last part of the address is the file name:
    // '/ability-bookings/b1/refund/evidence/a1' becomes '/a1'.
    rewriteRequestPath: (address) => `/${path.basename(address)}`,
    onFound: (file, context) => {
      context.header('Content-Type', assets.get(path.basename(file))?.type)
      context.header('X-Content-Type-Options', 'nosniff')
      context.header('Cache-Control', 'private, no-store')
    },
  })

  on.raw('post', '/ability-bookings/:id/refund/evidence', async (context) => {
    const user = on.userOf(context)
    const booking = bookingOf(records, user, context.req.param('id'))
    const id = randomUUID()
    const target = path.join(folder, id)
    // The platform doesn't decide while evidence is on its way, and waits anew for what is said about it.
    const [refund] = openRefunds(records).newest(({bookingId}) => bookingId === booking.id)
    // Does nothing for a booking without a refund. The status needn't be checked, as the
    // refund-case job skips a refund that isn't in platform_review.
    const wait = () => refund && schedule.add('refund-case', refund.id)
    wait()
    try {
      const {type, size} = await receiveFile(context.req.raw, target, {
        limit: MAX_REFUND_FILE_BYTES,
        tooLong: REFUND_VIDEO_TOO_LARGE,
      })
      const [, image, video] = TYPES.exec(type) ?? []
      const mediaType = refundAssetSchema.shape.mediaType.safeParse(image ?? video).data
      if (!mediaType) refuse(400, '凭证只能是照片或视频。')
      const error = refundFileSizeError(mediaType, size)
      if (error) refuse(400, error)
      const draft = {id, mediaType, size, uploaderId: user.id, bookingId: booking.id, type, attached: false}
      return refundAssetSchema.parse(assets.put(draft))
    } catch (error) {
      // A refused or broken upload leaves no file behind. With force, a file that was never
      // created doesn't hide the first error.
      rmSync(target, {force: true})
      throw error
    } finally {
      wait()
    }
  })

  on.raw('get', '/ability-bookings/:id/refund/evidence/:assetId', async (context) => {
    const user = on.userOf(context)
    const booking = bookingOf(records, user, context.req.param('id'))
    const asset = assets.get(context.req.param('assetId'))
    // Comparing the booking keeps an asset of another booking from being read through this
    // address.
    const isReadable = asset?.bookingId === booking.id && (asset.attached || asset.uploaderId === user.id)
    const file = isReadable ? await files(context, async () => {}) : undefined
    return found(file ?? undefined, '没有找到这份凭证，它可能已被删除。')
  })

  on.delete('/ability-bookings/:id/refund/evidence/:assetId', ({user, params}) => {
    const asset = assets.get(params.assetId)
    // Gone already: the first answer may have been lost.
    if (asset?.uploaderId !== user.id) return
    if (asset.attached) refuse(409, '凭证已经提交，不能删除。')
    assets.delete(asset.id)
    rmSync(path.join(folder, asset.id), {force: true})
  })
}

/*
 * Carries a booking's refund between the app and the server: reading its state, asking for it,
 * adding to it, acting on it, and keeping its evidence files. Replies that hold a refund or an
 * asset are parsed against their schema, so an unexpected shape throws instead of reaching the
 * caller. The address of an asset is only built here, without a request, and the base loses one
 * trailing slash because the path brings its own.
 */
import {api} from '@/api/wire/client'
import {requireApiUrl} from '@/api/wire/environment'
import {onceFor} from '@/api/wire/once-for'
import {path} from '@/api/wire/path'
import {postFile} from '@/api/wire/post-file'
import {inUploadTurn} from '@/api/wire/upload-turn'
import {
  type RefundAction,
  refundAssetSchema,
  refundCaseSchema,
  type RefundRequest,
  type RefundSupplement,
} from './schema/refund'

export const fetchAbilityRefund = async (bookingId: string, refundId?: string) =>
  refundCaseSchema.parse(await api.get(path`/ability-bookings/${bookingId}/refund`, {params: {refundId}}))

export const requestAbilityRefund = async (bookingId: string, request: RefundRequest) =>
  refundCaseSchema.parse(
    await api.post(path`/ability-bookings/${bookingId}/refund`, request, {countsOnce: true}),
  )

export const supplementAbilityRefund = async (
  bookingId: string,
  supplement: RefundSupplement,
  key?: string,
) =>
  refundCaseSchema.parse(
    await api.post(path`/ability-bookings/${bookingId}/refund/supplements`, supplement, onceFor(key)),
  )

/**
 * Sends the refund's id and version along with the action, so the server is told which one the
 * caller means. To give a key without any assets, pass undefined for assetIds; it becomes an empty
 * list.
 */
export const actOnAbilityRefund = async (
  bookingId: string,
  action: RefundAction,
  note: string,
  version: number,
  refundId: string,
  assetIds: string[] = [],
  key?: string,
) =>
  refundCaseSchema.parse(
    await api.post(
      path`/ability-bookings/${bookingId}/refund/actions`,
      {action, note, version, refundId, assetIds},
      onceFor(key),
    ),
  )

type EvidenceFile = {uri: string; mimeType: string; fileName: string}

/** `onProgress` hears the fraction sent, as far as the size is known. */
export const uploadRefundAsset = async (
  bookingId: string,
  {uri, mimeType, fileName}: EvidenceFile,
  onProgress?: (fraction: number) => void,
  signal?: AbortSignal,
) =>
  refundAssetSchema.parse(
    await inUploadTurn(
      () =>
        postFile(
          path`/ability-bookings/${bookingId}/refund/evidence`,
          {uri, name: fileName, type: mimeType},
          {
            timeout: 180000,
            signal,
            // An unknown or zero total is skipped, which also avoids a division by zero. 512 of
            // 2048 bytes reports 0.25.
            onUploadProgress: ({loaded, total}) => total && onProgress?.(loaded / total),
          },
        ),
      signal,
    ),
  )

export const deleteRefundDraftAsset = async (bookingId: string, assetId: string) =>
  api.delete<void>(path`/ability-bookings/${bookingId}/refund/evidence/${assetId}`)

/** Answers only with the bearer token of one of the two parties. */
export const refundAssetUrl = (bookingId: string, assetId: string) =>
  requireApiUrl().replace(/\/$/, '') + path`/ability-bookings/${bookingId}/refund/evidence/${assetId}`

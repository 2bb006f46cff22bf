import {openFormFile} from '@/platform/form-file'
import {api} from './client'
import {requireApiUrl} from './environment'
import {path} from './path'
import {
  type RefundAction,
  refundAssetSchema,
  refundCaseSchema,
  type RefundRequest,
  type RefundSupplement,
} from './schema/refund'

/** The refund state of a booking; with `refundId`, one of its earlier requests. */
export const fetchAbilityRefund = async (bookingId: string, refundId?: string) =>
  refundCaseSchema.parse(await api.get(path`/ability-bookings/${bookingId}/refund`, {params: {refundId}}))

export const requestAbilityRefund = async (bookingId: string, request: RefundRequest) =>
  refundCaseSchema.parse(await api.post(path`/ability-bookings/${bookingId}/refund`, request))

export const supplementAbilityRefund = async (bookingId: string, supplement: RefundSupplement) =>
  refundCaseSchema.parse(await api.post(path`/ability-bookings/${bookingId}/refund/supplements`, supplement))

export const actOnAbilityRefund = async (
  bookingId: string,
  action: RefundAction,
  note: string,
  version: number,
  refundId: string,
  assetIds: string[] = [],
) =>
  refundCaseSchema.parse(
    await api.post(path`/ability-bookings/${bookingId}/refund/actions`, {
      action,
      note,
      version,
      refundId,
      assetIds,
    }),
  )

type EvidenceFile = {uri: string; mimeType: string; fileName: string}

/** `onProgress` hears the fraction sent, as far as the size is known. */
export async function uploadRefundAsset(
  bookingId: string,
  {uri, mimeType, fileName}: EvidenceFile,
  onProgress?: (fraction: number) => void,
  signal = new AbortController().signal,
) {
  const source = await openFormFile(uri, signal)
  try {
    const form = new FormData()
    form.append('file', await source.field({name: fileName, type: mimeType}))
    const answer = await api.post(path`/ability-bookings/${bookingId}/refund/evidence`, form, {
      timeout: 180000,
      signal,
      onUploadProgress: ({loaded, total}) => total && onProgress?.(loaded / total),
    })
    return refundAssetSchema.parse(answer)
  } finally {
    source.close()
  }
}

export async function deleteRefundDraftAsset(bookingId: string, assetId: string) {
  await api.delete(path`/ability-bookings/${bookingId}/refund/evidence/${assetId}`)
}

/** Answers only with the bearer token of one of the two parties. */
export const refundAssetUrl = (bookingId: string, assetId: string) =>
  requireApiUrl().replace(/\/$/, '') + path`/ability-bookings/${bookingId}/refund/evidence/${assetId}`

/*
 * Sends one stored file as form data. The source is opened under the caller's signal, or one that
 * never aborts, and is closed whether the request succeeds or throws.
 */
import {openFormFile} from '@/platform/storage/form-file'
import {api, type CallOptions} from './client'

type FormFile = {uri: string; name: string; type: string; field?: string}

export async function postFile(
  url: string,
  {uri, name, type, field = 'file'}: FormFile,
  {signal = new AbortController().signal, ...options}: CallOptions & {signal?: AbortSignal} = {},
) {
  const source = await openFormFile(uri, signal)
  try {
    const form = new FormData()
    form.append(field, await source.field({name, type}))
    return await api.ask(url, form, {...options, signal})
  } finally {
    source.close()
  }
}

import {ApiError} from './error'

/**
 * Builds a request path in which every inserted value is one segment. An address takes "." and ".." for
 * directions however they are encoded, so a value like that names nothing.
 */
export function path(parts: TemplateStringsArray, ...values: (string | number)[]): string {
  return parts.reduce((address, part, index) => {
    const value = String(values[index - 1])
    if (value === '' || value === '.' || value === '..')
      throw new ApiError('没有找到这项内容。', 'unknown', 404)
    return address + encodeURIComponent(value) + part
  })
}

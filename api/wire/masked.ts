const SECRET = /token|ticket|password|secret|authorization|code$|idcard|realname/i

/** A copy for the log: texts under a secret name are replaced, deep inside too. */
export function masked(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(masked)
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(
    Object.entries(value).map(([name, entry]) => [
      name,
      typeof entry === 'string' && SECRET.test(name) ? '***' : masked(entry),
    ]),
  )
}

export const maskedUrl = (url: string) =>
  url.replace(/([?&])([^=&]+)=([^&]*)/g, (whole, mark: string, name: string) =>
    SECRET.test(name) ? `${mark}${name}=***` : whole,
  )

/** An answer that says no, with a sentence that the user can act on. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message)
  }
}

export function refuse(status: 400 | 401 | 403 | 404 | 409 | 413 | 503, message: string): never {
  throw new Refusal(status, message)
}

/** Answers the record, or refuses because there is none. */
export function found<T>(record: T | undefined, message = '没有找到这项内容，它可能已被删除。'): T {
  return record ?? refuse(404, message)
}

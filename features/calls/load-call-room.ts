/** On a dead line a browser would wait for ever. */
const PATIENCE_MS = 30 * 1000

/** The call's window and all that media need come when there is a call. */
export const loadCallRoom = () =>
  Promise.race([
    import('./call-room'),
    new Promise<never>((_, reject) =>
      setTimeout(() => reject(new Error('网络太慢，通话没有打开，请稍后重试。')), PATIENCE_MS),
    ),
  ])

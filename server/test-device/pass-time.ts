const now = Date.now

/**
 * From here on it is later, for the app and the server alike, until the mocks are restored. On a busy machine, a pause
 * would be too short or too long.
 */
export function passTime(seconds: number) {
  const ahead = Date.now() - now() + seconds * 1000
  jest.spyOn(Date, 'now').mockImplementation(() => now() + ahead)
}

/** From here on it is later, for the app and the server alike. On a busy machine, a pause would be too short or too long. */
export function passTime(seconds: number) {
  const now = Date.now
  jest.spyOn(Date, 'now').mockImplementation(() => now() + seconds * 1000)
}

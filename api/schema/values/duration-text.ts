const twoDigits = (value: number) => String(value).padStart(2, '0')

/** Minutes and seconds, as on a player: 61 gives 01:01. */
export function formatDuration(seconds: number | null | undefined) {
  const whole = Number.isFinite(seconds) ? Math.max(0, Math.floor(Number(seconds))) : 0
  return `${twoDigits(Math.floor(whole / 60))}:${twoDigits(whole % 60)}`
}

export const formatDurationMs = (milliseconds: number | null | undefined) =>
  formatDuration(Number(milliseconds) / 1000)

/** As on a player, whose minutes begin without a zero: 1:15. */
export const formatPlaybackTime = (seconds: number | null | undefined) =>
  formatDuration(seconds).replace(/^0(?=\d:)/, '')

/** How long a film is, as on its first picture: 0:07. Even the shortest lasts a second. */
export const filmLength = (milliseconds: number) =>
  formatPlaybackTime(Math.max(1, Math.round(milliseconds / 1000)))

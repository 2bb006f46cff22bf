import {formatDuration} from '@/api/schema/values/duration-text'

/** As on a player, whose minutes begin without a zero: 1:15. */
export const formatPlaybackTime = (seconds: number | null | undefined) =>
  formatDuration(seconds).replace(/^0(?=\d:)/, '')

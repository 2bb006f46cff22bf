/** Red, green and blue, each from 0 to 255. */
export type Channels = [number, number, number]

/** For a colour of six digits. */
export const channelsOf = (hex: string): Channels => {
  const value = parseInt(hex.slice(1), 16)
  return [value >> 16, (value >> 8) & 255, value & 255]
}

export const hexOf = (channels: number[]) =>
  `#${channels.map((channel) => Math.round(channel).toString(16).padStart(2, '0')).join('')}`

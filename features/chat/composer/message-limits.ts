/** In UTF-16 units, as text fields count. */
export const MAX_MESSAGE_INPUT_LENGTH = 120

export const MIN_VOICE_MESSAGE_DURATION_MS = 500
export const MAX_VOICE_MESSAGE_DURATION_MS = 60000

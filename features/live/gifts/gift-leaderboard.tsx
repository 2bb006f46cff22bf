/** Who has given most in a room. */
export function GiftLeaderboard(_props: {sessionId: string; onClose: () => void}) {
  return null
}

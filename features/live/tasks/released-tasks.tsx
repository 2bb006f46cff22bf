/** Every task that was released in a room, over its whole stage. */
export function ReleasedTasks(_props: {sessionId: string; onClose: () => void}) {
  return null
}

type HostTaskPanelProps = {
  mode: 'host' | 'viewer'
  sessionId: string
  bottomInset: number
  onClose: () => void
  onReleased: (released: number, taskAmounts?: number[]) => void
}

/** Where tasks are released into a room, and bought for it. */
export function HostTaskPanel(_props: HostTaskPanelProps) {
  return null
}

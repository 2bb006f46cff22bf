type GiftPanelProps = {sessionId: string; onBuyBeans: () => void; onClose: () => void}

/** Where a viewer chooses and gives a gift. */
export function GiftPanel(_props: GiftPanelProps) {
  return null
}

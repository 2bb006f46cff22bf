import {useMyBubbleStyle} from '@/features/conversations/bubble-styles-store'
import type {BubbleMaterial, BubbleShape} from './bubble-metrics'

/** How bubbles look on this phone, and the colours of the user's own. */
export function useChatBubbleAppearance() {
  const {bubbleColor, bubbleTextColor} = useMyBubbleStyle()
  const look: {background: string; opacity: number; material: BubbleMaterial; shape: BubbleShape} = {
    background: 'default',
    opacity: 0.82,
    material: 'solid',
    shape: 'rounded',
  }
  return {...look, bubbleColor, bubbleTextColor}
}

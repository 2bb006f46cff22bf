import type {BeautySettings} from './beauty-settings'

export type BeautyPanelProps = {
  visible: boolean
  /** What the picture has already. */
  selected?: Partial<BeautySettings>
  /** Of a film only the skin is made more beautiful. */
  video: boolean
  onClose: () => void
  onApply: (settings: BeautySettings) => void
  /** Asked for while the sliders of a photo move. */
  onPreview?: (settings: BeautySettings) => void
  /** True for as long as the original is to be seen. */
  onCompare?: (pressed: boolean) => void
}

export function BeautyPanel(_props: BeautyPanelProps) {
  return null
}

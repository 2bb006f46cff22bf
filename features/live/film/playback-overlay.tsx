import type {LiveSession} from '@/api/schema/live'
import type {LiveRole} from '@/features/live/live-overlay'

type PlaybackOverlayProps = {
  session: LiveSession
  role: LiveRole
  volume: number
  onEnded: () => void
  onPauseToggle: (position: number) => void
  onReplay: () => void
  onSeek: (position: number) => void
  onVolumeToggle: (position: number) => void
  onClose: () => void
}

/** The inserted film in its window across the stage. */
export function PlaybackOverlay(_props: PlaybackOverlayProps) {
  return null
}

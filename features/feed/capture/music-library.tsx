import type {MusicTrack} from './music-tracks'

export type MusicLibraryProps = {
  visible: boolean
  selected?: MusicTrack
  onClose: () => void
  /** Nothing stands for no music. The caller closes the sheet. */
  onSelect: (track?: MusicTrack) => void
}

export function MusicLibrary(_props: MusicLibraryProps) {
  return null
}

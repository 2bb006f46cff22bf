import type {InsertedFilm} from './use-inserted-film'

type PlaybackOverlayProps = {
  film: InsertedFilm
  /** In the small window the film can only be seen. */
  isSmall?: boolean
}

/** The inserted film in its window across the stage. Both faces of a room show it while there is one. */
export function PlaybackOverlay(_props: PlaybackOverlayProps) {
  return null
}

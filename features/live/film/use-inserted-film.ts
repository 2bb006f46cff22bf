import type {LiveSession} from '@/api/schema/live'
import type {LiveRole} from '@/features/live/live-overlay'

type InsertedFilmOptions = {
  session: LiveSession
  role: LiveRole
  /** Shows a change at once. An older look at the server must not undo it. */
  patchSession: (part: Partial<LiveSession>) => void
}

/**
 * The film that a host inserts, and everybody in the room sees. Its player lives here: call it once, above the large and
 * the small face of the room, and hand what it answers to the `PlaybackOverlay` of either.
 */
export function useInsertedFilm(_options: InsertedFilmOptions) {
  return {
    /** Only while a film is on its way to the server. */
    upload: undefined as {progress: number; cancel: () => void} | undefined,
    /** Lets the host choose a film when there is none. */
    togglePlayback: (_position?: number) => {},
  }
}
export type InsertedFilm = ReturnType<typeof useInsertedFilm>

import type {LiveSession} from '@/api/schema/live'

type InsertedFilmOptions = {
  session: LiveSession
  /** Shows a change at once, before the next look at the server brings it. */
  patchSession: (part: Partial<LiveSession>) => void
}

/** What a host does with the film that everybody in the room sees. */
export function useInsertedFilm(_options: InsertedFilmOptions) {
  return {
    volume: 1,
    /** Only while a film is on its way to the server. */
    upload: undefined as {progress: number; cancel: () => void} | undefined,
    togglePlayback: (_position?: number) => {},
    replayPlayback: () => {},
    seekPlayback: (_position: number) => {},
    cyclePlaybackVolume: (_position?: number) => {},
    stopPlayback: () => {},
  }
}
export type InsertedFilm = ReturnType<typeof useInsertedFilm>

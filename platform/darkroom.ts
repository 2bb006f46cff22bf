import type {Look} from './look-shader'

/** Where somebody looks out of a picture, from 0 to 1 across it and down. */
export type Face = Record<'leftEye' | 'rightEye' | 'nose' | 'mouth', readonly [x: number, y: number]>

export type Work = {
  /** Told from 0 to 1 while it lasts. */
  onProgress?: (share: number) => void
  /** Ends the work within half a second; it fails then with the signal's reason. */
  signal?: AbortSignal
}

/** What each of these answers is a file of its own: discard it once it is no longer wanted. */
export async function renderPhoto(
  photo: string,
  _look: Look,
  _options: {longest?: number; signal?: AbortSignal} = {},
): Promise<string> {
  return photo
}

export async function renderFilm(film: string, _look: Look, _work: Work = {}): Promise<string> {
  return film
}

/** The sound begins again where the film is longer. */
export async function replaceSound(film: string, _sound: string, _work: Work = {}): Promise<string> {
  return film
}

/** Nothing for a silent film. */
export async function extractSound(_film: string, _work: Work = {}): Promise<string | undefined> {
  return undefined
}

/** Answers the film itself where it is small enough to be sent. */
export async function shrinkFilm(film: string, _work: Work = {}): Promise<string> {
  return film
}

/** Nothing where the picture shows no face. */
export async function findFace(_photo: string): Promise<Face | undefined> {
  return undefined
}

/*
 * Reads the texts of a route into a draft slot, a list of media and the changes a chosen place
 * makes. Media arrive as parallel lists joined by '|', where the same position in each list
 * belongs to the same item. Nothing here throws on bad input: unknown types, broken settings and
 * values that aren't text end in a default or are left out.
 */
import {z} from 'zod'
import {EMPTY_BEAUTY_SETTINGS} from '@/features/feed/draft/beauty-settings'
import type {
  ActivityComposeDraft,
  ComposeMediaItem,
  DraftSlot,
  PostType,
} from '@/features/feed/draft/compose-draft'

/**
 * Both the `Carried` type and `takenUp` are built from this list, so a name added here is also
 * cleared once it has been taken up.
 */
const names = [
  'mediaUri',
  'mediaItemTypes',
  'mediaPairedVideoUri',
  'mediaDuration',
  'mediaMimeType',
  'mediaFileName',
  'filterIds',
  'beautyOptions',
  'selectedLocation',
  'selectedAddress',
  'selectedLongitude',
  'selectedLatitude',
  'selectedPoiId',
] as const
type Carried = Partial<Record<(typeof names)[number], string>>

/** What leads to the page for writing a post. Anybody can write an address, so each text may be missing or wrong. */
export type ComposeParams = Carried & {type?: string; stage?: string; editId?: string; copy?: string}

const types = ['text', 'image', 'video', 'live'] as const
/**
 * An unknown or missing type opens an image post.
 */
export const slotIn = ({type, editId, copy}: ComposeParams): DraftSlot => ({
  type: types.find((known) => known === type) ?? 'image',
  editId,
  copy,
})

/** Photos, films and a place are taken up once. */
export const takenUp = Object.fromEntries(names.map((name) => [name, undefined]))

/**
 * Blank places are kept, so '|film' gives ['', 'film'] and the film stays with the second item. A
 * repeated parameter may come as an array and counts as empty.
 */
const entriesOf = (list: unknown) => (typeof list === 'string' ? list.split('|') : [])

export function mediaIn(params: Carried, type: PostType): ComposeMediaItem[] {
  if (type === 'text') return []
  const [kinds, films, mimeTypes, fileNames, filters, beauty] = [
    params.mediaItemTypes,
    params.mediaPairedVideoUri,
    params.mediaMimeType,
    params.mediaFileName,
    params.filterIds,
    params.beautyOptions,
  ].map(entriesOf)
  return entriesOf(params.mediaUri)
    .filter(Boolean)
    .map((uri, index) => {
      // A 'live' entry wins even on a video page; otherwise the page's type decides.
      const kind = kinds?.[index] === 'live' ? 'live' : type === 'video' ? 'video' : 'image'
      // The index keeps ids apart within one call, where the time may be the same. The one
      // `mediaDuration` goes to every video.
      return {
        id: `incoming-${Date.now()}-${index}`,
        type: kind,
        uri,
        filterId: filters?.[index] || 'original',
        beautySettings: beautyIn(beauty?.[index]),
        pairedVideoUri: (kind === 'live' && films?.[index]) || undefined,
        duration: kind === 'video' ? Number(params.mediaDuration) || 0 : undefined,
        mimeType: mimeTypes?.[index] || undefined,
        fileName: fileNames?.[index] || undefined,
      }
    })
}

const beautySchema = z.record(z.string(), z.number())

function beautyIn(text = '') {
  try {
    // Missing or broken text throws in one of these steps and ends in the defaults. A single value
    // that is no number refuses the whole record.
    return {...EMPTY_BEAUTY_SETTINGS, ...beautySchema.parse(JSON.parse(decodeURIComponent(text)))}
  } catch {
    return EMPTY_BEAUTY_SETTINGS
  }
}

const textIn = (text: unknown) => (typeof text === 'string' ? text : undefined)
const numberIn = (text: unknown) => {
  // Blank text is caught first because `Number('')` is 0, which would pass for a real coordinate;
  // '0' itself still counts.
  const number = textIn(text) ? Number(text) : NaN
  return Number.isFinite(number) ? number : undefined
}

/** What a chosen place changes. A point that isn't told leaves the one before. */
export function placeIn(params: Carried): Partial<ActivityComposeDraft> {
  const changes = {
    location: textIn(params.selectedLocation),
    locationAddress: textIn(params.selectedAddress),
    longitude: numberIn(params.selectedLongitude),
    latitude: numberIn(params.selectedLatitude),
    amapPoiId: textIn(params.selectedPoiId),
  }
  // An undefined key would overwrite the draft's value when spread over it. Blank texts stay, so
  // an empty `selectedPoiId` clears the earlier id.
  return Object.fromEntries(Object.entries(changes).filter(([, value]) => value !== undefined))
}

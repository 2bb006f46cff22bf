import {findAll} from '@/api/schema/values/find-all'
import {fluentEmojis} from './fluent-emojis'

export type ContentPart = {text: string; emojiId?: undefined} | {emojiId: string; text?: undefined}
type Selection = {start: number; end: number}

/**
 * An invisible character that makes the emoji before it a token. It joins the emoji instead of standing
 * beside it, so a token counts, moves and is read out like the emoji itself.
 */
const MARK = '\u034F'

const idOf = new Map(fluentEmojis.map(({id, character}) => [character, id]))
/** The longest first, since some emoji begin with another one. */
const anyEmoji = [...idOf.keys()].sort((a, b) => b.length - a.length).join('|')
const token = new RegExp(`((?:${anyEmoji})${MARK})`)
const firstEmoji = new RegExp(`^(${anyEmoji})${MARK}?`)

export const emojiIdToToken = (_id: string, character: string) => character + MARK

export const tokenToEmojiId = (text: string) =>
  text.endsWith(MARK) ? idOf.get(text.slice(0, -MARK.length)) : undefined

export function contentToParts(content: string): ContentPart[] {
  if (!content.includes(MARK)) return content ? [{text: content}] : []
  return content
    .split(token)
    .filter(Boolean)
    .map((text) => {
      const emojiId = tokenToEmojiId(text)
      return emojiId ? {emojiId} : {text}
    })
}

export const contentToPlainText = (content: string) =>
  content
    .split(token)
    .map((text) => (tokenToEmojiId(text) ? text.slice(0, -MARK.length) : text))
    .join('')

/** The emoji of a text that holds nothing else but spaces between them; of any other text none. */
export function getEmojiOnlyIds(content: string) {
  const ids: string[] = []
  let rest = content.trim()
  while (rest) {
    const [whole = '', character = ''] = rest.match(firstEmoji) ?? []
    const id = idOf.get(character)
    if (!id) return []
    ids.push(id)
    rest = rest.slice(whole.length).trimStart()
  }
  return ids
}

/** One character as people see it: a flag, or a sign with its colour, its mark and whatever is joined to it. */
const seenCharacter =
  /(?:[\u{1F1E6}-\u{1F1FF}]{2}|.)[\uFE0F\u20E3\u034F\u{1F3FB}-\u{1F3FF}]*(?:\u200D.[\uFE0F\u034F\u{1F3FB}-\u{1F3FF}]*)*/gsu

/** The places where a caret can stand without cutting a character in two. */
function caretPlaces(text: string) {
  const places = [0]
  for (const {0: character, index} of findAll(text, seenCharacter)) places.push(index + character.length)
  return places
}

const placeFrom = (places: number[], position: number) =>
  places.find((place) => place >= position) ?? places.at(-1) ?? 0

const replaceRange = (text: string, start: number, end: number, insert = '') => ({
  value: text.slice(0, start) + insert + text.slice(end),
  selection: {start: start + insert.length, end: start + insert.length},
})

export function insertAtSelection(text: string, insert: string, {start, end}: Selection) {
  const places = caretPlaces(text)
  return replaceRange(text, placeFrom(places, start), placeFrom(places, end), insert)
}

export function deleteBackwardAtSelection(text: string, selection: Selection) {
  const places = caretPlaces(text)
  const start = placeFrom(places, selection.start)
  const end = placeFrom(places, selection.end)
  return replaceRange(text, start < end ? start : (places.findLast((place) => place < end) ?? 0), end)
}

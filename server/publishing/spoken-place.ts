import {COUNTY, countyPlaces, regionTree} from '@/server/places/county'

const SPOT = '村口|村委会|[东西南北]头|[东西南北]边|路口|桥头|地头|晒场|河滩'
const OWN_VILLAGE = new RegExp(`(?:[咱们本]村)?(${SPOT})|村里|[咱们本]村|我家|家里|家门口|院子?里`)
const ELSEWHERE = new RegExp(
  `(?:[在到往去]|地[点址][是:：]*)([^，。；！？\\s]{1,8}?(?:[村屯庄镇乡街路巷]|小区|市场|超市|学校|医院)(?:${SPOT})?)` +
    `|(?:^|[，。；\\s])(\\p{Script=Han}{1,4}[村屯庄](?:${SPOT})?)`,
  'u',
)

/** Villages whose names are ordinary words once the word for village is left out. */
const ORDINARY_WORDS = ['山上', '坡底', '河南', '水泉', '北头', '西山', '四十亩']

const known = [
  ...countyPlaces.map(({name, town}) => ({name, parts: [COUNTY, town, name]})),
  ...regionTree.towns.map(({name}) => ({
    name: name === regionTree.countySeatName ? `${name}|县城` : name,
    parts: [COUNTY, name],
  })),
].map(({name, parts}) => {
  // People leave out the word for village; what is left of a short name may be anything.
  const short = name.replace(/村$/, '')
  const alone = ORDINARY_WORDS.includes(short) ? '' : `|${short.length > 2 ? '' : '(?<=[在到往去])'}${short}`
  return {parts, spoken: new RegExp(name + alone)}
})

/** Where the work is, as the publish form writes places. `home` is the speaker's own village. */
export function findPlace(text: string, home = ''): string {
  const named = known.flatMap(({parts, spoken}) => {
    const found = spoken.exec(text)
    if (!found) return []
    const before = text.slice(0, found.index)
    const [spot = ''] = new RegExp(`^(?:${SPOT})`).exec(text.slice(before.length + found[0].length)) ?? []
    return [{parts: [...parts, spot], isGoal: /[到往]$/.test(before), at: before.length}]
  })
  // A village says more than its town, and what is carried belongs where it is carried to.
  const [place] = named.sort(
    (a, b) => b.parts.length - a.parts.length || Number(b.isGoal) - Number(a.isGoal) || a.at - b.at,
  )
  if (place) return written(place.parts)

  const own = OWN_VILLAGE.exec(text)
  const [, after, alone] = ELSEWHERE.exec(text) ?? []
  const elsewhere = after ?? alone
  if (elsewhere && !OWN_VILLAGE.test(elsewhere.slice(0, 3))) return elsewhere
  return own ? written([...(own && home.split('·')), own[1] ?? '']) : ''
}

const written = (parts: string[]) =>
  parts
    .map((part) => part.trim())
    .filter(Boolean)
    .join(' · ')

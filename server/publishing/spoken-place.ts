import {COUNTY, regionTree, spokenPlaces} from '@/server/places/county'
import {CLAUSE_START, WORK_VERBS} from './spoken-clauses'
import {NUMBER} from './spoken-numbers'

/** What a place follows. */
const BEFORE_PLACE = '在到往去从'
const SIDE = '[东西南北][头边]'
const LANDMARK = '村口|村委会|路口|桥头|地头|晒场|河滩'
const SPOT = `${SIDE}|${LANDMARK}`
const OUR_VILLAGE = '(?:[咱本]|[我俺咱]们)村'
/** Behind other words a side is that of a yard or a river. */
const OWN_VILLAGE = new RegExp(
  `(?:${OUR_VILLAGE})?((?<![邻别外壁])(?:${LANDMARK})|(?:${CLAUSE_START}|(?<=[${BEFORE_PLACE}村最]))${SIDE})` +
    `|(?<![们家])村里|${OUR_VILLAGE}|我家|家里|家门口|院子?里`,
)
const ELSEWHERE = new RegExp(
  `(?:(?<=[${BEFORE_PLACE}]|地[点址][是:：]*)[^，。；！？\\s${BEFORE_PLACE}是:：]{1,8}?(?:[村屯庄镇乡街路巷]|小区|市场|超市|学校|医院)` +
    `|${CLAUSE_START}(?:(?![${BEFORE_PLACE}])\\p{Script=Han}){1,4}[村屯庄])(?:${SPOT}|口)?`,
  'gu',
)
/** "邻村" and "回村" name no village, and "去修路" no road. */
const NO_NAME = new RegExp(
  `(?:隔壁|[全邻农别外各回进出帮给为])村|^[${WORK_VERBS}][街路巷]|[找请雇]|^(?:初|${NUMBER}[点号日月天百千])`,
)

/** What is left of a village's name without the word for village may be anything. */
const spokenAs = (name: string, fullName: string) =>
  name === fullName ? name : `${name.length > 2 ? '' : `(?<=[${BEFORE_PLACE}])`}${name}(?![乡镇稼])`

/** A town without a village of its name: "李家庄" may also be a village of another town. */
const townsByName = regionTree.towns.flatMap(({name: town}) => {
  const name = town.replace(/[镇乡]$/, '')
  const hasVillage = spokenPlaces.some(({name: village, place}) => village === name && place.town === town)
  return name === town || hasVillage ? [] : {name, parts: [COUNTY, town], spoken: spokenAs(name, town)}
})

/** Of two names that begin alike the longer one is meant. */
const names = [
  ...townsByName,
  ...spokenPlaces.map(({name, place}) => ({
    name,
    parts: [COUNTY, place.town, place.name],
    spoken: spokenAs(name, place.name),
  })),
  ...regionTree.towns.map(({name}) => ({name, parts: [COUNTY, name], spoken: name})),
  // "和顺县城" is that of another county.
  {
    name: '县城',
    parts: [COUNTY, regionTree.countySeatName],
    spoken: `(?<![${BEFORE_PLACE}](?!昔阳|一趟|[我咱俺]们)\\p{Script=Han}{2})县城`,
  },
].sort((a, b) => b.name.length - a.name.length)
export const KNOWN_PLACE = names.map(({spoken}) => spoken).join('|')
const known = new RegExp(KNOWN_PLACE, 'gu')

const words = new Intl.Segmenter('zh', {granularity: 'word'})

/** Where the work is, as the publish form writes places. `home` is the speaker's own village. */
export function findPlace(text: string, home = ''): string {
  const named = [...text.matchAll(known)].flatMap(({0: said, index}) => {
    const before = text.slice(0, index)
    // Several towns have a village of this name, also beyond the county.
    const hasTown = /[县市乡镇]$/.test(before)
    const places = names.filter(
      ({name, parts}) => name === said && (!hasTown || parts.some((part) => before.endsWith(part))),
    )
    // Of namesakes the one nearby is meant. From elsewhere nobody knows which.
    const place = places.length > 1 ? places.find(({parts: [, town = '']}) => home.includes(town)) : places[0]
    if (!place) return []
    const [spot = ''] = new RegExp(`^(?:${SPOT})`).exec(text.slice(index + said.length)) ?? []
    return [{parts: [...place.parts, spot], isGoal: /[到往]$/.test(before)}]
  })
  // A village says more than its town, and what is carried belongs where it is carried to.
  const [place] = named.sort((a, b) => b.parts.length - a.parts.length || Number(b.isGoal) - Number(a.isGoal))
  if (place) return written(place.parts)

  // "收庄" is no place in "收庄稼".
  const edges = new Set([text.length, ...Array.from(words.segment(text), ({index}) => index)])
  const elsewhere = [...text.matchAll(ELSEWHERE)].find(
    ({0: said, index}) =>
      edges.has(index) &&
      edges.has(index + said.length) &&
      !NO_NAME.test(said) &&
      !OWN_VILLAGE.test(said.slice(0, 3)),
  )
  if (elsewhere) return elsewhere[0]
  const own = home && OWN_VILLAGE.exec(text)
  return own ? written([...home.split('·'), own[1] ?? '']) : ''
}

const written = (parts: string[]) =>
  parts
    .map((part) => part.trim())
    .filter(Boolean)
    .join(' · ')

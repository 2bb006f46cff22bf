import type {NewSponsorship} from '@/api/schema/live-task'
import {regionTree} from '@/server/places/county'
import {refuse} from '@/server/refusal'

const {countyName, countySeatCode, towns} = regionTree
const NAMES_SHOWN = 3

const names = new Map(
  towns.flatMap(({code, name, villages}) => [{code, name}, ...villages]).map(({code, name}) => [code, name]),
)

/** Where the tasks of a sponsorship go: in words, and as the places whose people they are for. */
export function targetOf({targetScope, regionCodes}: Pick<NewSponsorship, 'targetScope' | 'regionCodes'>) {
  if (targetScope === 'county') return {targetSummary: `${countyName}全县域`, places: [countyName]}
  const codes = targetScope === 'county_seat' ? [countySeatCode] : regionCodes
  if (!codes.length) refuse(400, '请选择投放区域。')
  const places = codes.map((code) => names.get(code) ?? refuse(400, '所选地区有变化，请重新选择投放区域。'))
  // The code of the county seat stands for its streets alone, not for the villages around.
  const words = codes.map((code, index) => (code === countySeatCode ? '县城城区' : places[index]))
  const shown = words.slice(0, NAMES_SHOWN).join('、')
  return {targetSummary: words.length > NAMES_SHOWN ? `${shown}等 ${words.length} 个地区` : shown, places}
}

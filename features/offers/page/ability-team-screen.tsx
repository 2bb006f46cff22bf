/*
 * Shows the full team of the offer named in the route. The offer is loaded first, because
 * AbilityTeam takes the ids of publisher and team from it.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams} from 'expo-router'
import {abilityQuery} from '@/api/queries/abilities'
import {ListState} from '@/shell/lists/list-state'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {AbilityTeam} from './ability-team'

export function AbilityTeamScreen() {
  const {id} = useLocalSearchParams<{id: string}>()
  const ability = useQuery(abilityQuery(id))
  return (
    <GlassScreen title="团队成员">
      <ListState query={ability} failed={{title: '服务加载失败'}}>
        {(offer) => <AbilityTeam ability={offer} expanded />}
      </ListState>
    </GlassScreen>
  )
}

import {useQuery} from '@tanstack/react-query'
import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {myTeamsQuery} from '@/api/queries/teams'
import type {Team} from '@/api/schema/team'
import {Button} from '@/shell/controls/button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {useGoBack} from '@/shell/pages/use-go-back'
import {type, useAppTheme} from '@/shell/theme'
import {useTeamPoll} from './use-team-poll'

/** Draws what needs one of the signed-in person's teams. Who no longer belongs to it is told so. */
export function WithTeam({id, children}: {id: string; children: (team: Team) => ReactNode}) {
  const myTeams = useQuery({...myTeamsQuery(), refetchInterval: useTeamPoll()})
  const team = myTeams.data?.teams.find((team) => team.id === id)
  // A list from before may not know a team that was joined on another phone. Later ones are read unseen.
  const isPending = !team && myTeams.isFetching && !myTeams.isFetchedAfterMount
  return <ListState query={{...myTeams, isPending}}>{() => (team ? children(team) : <TeamGone />)}</ListState>
}

function TeamGone() {
  const {colors} = useAppTheme()
  const goBack = useGoBack()
  return (
    <View style={styles.gone}>
      <SymbolView name="person.3" size={46} tintColor={colors.tertiaryText} />
      <Text style={[type(18, '600'), {color: colors.text}]}>团队不存在或已解散</Text>
      <Button soft label="返回" onPress={goBack} style={styles.back} />
    </View>
  )
}

const styles = StyleSheet.create({
  gone: {flexGrow: 1, minHeight: 320, alignItems: 'center', justifyContent: 'center', gap: 14},
  back: {minWidth: 128},
})

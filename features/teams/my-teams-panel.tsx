/*
 * Shows the signed-in person's teams and how many there are, the invitations that await an answer,
 * and the buttons to found or join a team. One query supplies both teams and invitations, which
 * are handed down as props. Answering an invitation waits for the request and then for
 * changed('team'). Pressing a team's card leads to that team's page.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {useState} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {changed} from '@/api/queries/changed'
import {myTeamsQuery} from '@/api/queries/teams'
import type {MyTeams, Team, TeamInvitation} from '@/api/schema/team'
import {fetchMyTeams, respondToTeamInvitation} from '@/api/teams'
import {orFound} from '@/api/wire/or-found'
import {Button} from '@/shell/controls/button'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {RefreshFailed} from '@/shell/lists/list-state'
import {StatusPill} from '@/shell/looks/status-pill'
import {useOwnLine} from '@/shell/looks/use-large-type'
import {useFresh} from '@/shell/pages/use-fresh'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {CreateTeamDialog} from './create-team-dialog'
import {JoinTeamDialog} from './join-team-dialog'
import {peopleAndPlace, TeamTile} from './team-tile'
import {tellTeamFailure} from './tell-team-failure'

/** The work teams of the signed-in person, who invites them, and how to found or join one. It scrolls with its page. */
export function MyTeamsPanel() {
  const {colors} = useAppTheme()
  const ownLine = useOwnLine()
  // Shared by the two buttons: equal parts of one row, or the style for standing alone when
  // ownLine is there.
  const half = [styles.half, ownLine?.alone]
  // One value rather than two flags, so the two dialogs cannot be open together; undefined closes
  // both.
  const [form, setForm] = useState<'create' | 'join'>()
  const myTeams = useQuery(myTeamsQuery())
  useFresh(['my-teams'])
  // Loading, failure and content are drawn independently below. After a failed refresh the query
  // keeps its earlier data, so the teams stay on the page.
  const {data, isLoading} = myTeams
  const closeForm = () => setForm(undefined)
  // Both dialogs stay mounted and are merely told whether they are open. What they hold in state
  // outlives closing, which is why JoinTeamDialog empties its code itself. The invitations are
  // tested with `> 0` because a bare 0 would be rendered, and React Native takes text only inside
  // Text.
  return (
    <View style={styles.panel}>
      {isLoading && (
        <View style={styles.loading}>
          <ActivityIndicator accessibilityLabel="正在加载" color={colors.tertiaryText} />
        </View>
      )}
      <RefreshFailed query={myTeams} title="团队加载失败，点击重试" />
      {data && (
        <>
          <View style={[styles.card, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
            <View style={styles.row}>
              <TeamTile size={52} />
              <View style={styles.words}>
                <Text style={[styles.figure, {color: colors.text}]}>{data.teams.length}</Text>
                <Text style={[type(15), {color: colors.secondaryText}]}>个协作团队</Text>
              </View>
            </View>
            <View style={[styles.row, ownLine?.row]}>
              <Button
                label="组建团队"
                icon={<SymbolView name="plus" size={20} tintColor={colors.primaryButtonText} />}
                onPress={() => setForm('create')}
                style={half}
              />
              <Button
                soft
                label="加入团队"
                icon={
                  <SymbolView name="magnifyingglass" size={20} tintColor={colors.primaryButtonSoftText} />
                }
                onPress={() => setForm('join')}
                style={half}
              />
            </View>
          </View>
          {data.invitations.length > 0 && <Invitations invitations={data.invitations} />}
          {data.teams.map((team) => (
            <TeamCard key={team.id} team={team} />
          ))}
          {!data.teams.length && (
            <View style={[styles.card, styles.empty, {borderColor: colors.separator}]}>
              <SymbolView name="person.3.sequence.fill" size={34} tintColor={colors.tertiaryText} />
              <Text style={[type(18, '600'), {color: colors.text}]}>还没有团队</Text>
              <Text style={[typography.body, styles.centred, {color: colors.secondaryText}]}>
                可以组建团队，或通过团队号加入已有团队
              </Text>
            </View>
          )}
        </>
      )}
      <CreateTeamDialog open={form === 'create'} onClose={closeForm} />
      <JoinTeamDialog open={form === 'join'} onClose={closeForm} />
    </View>
  )
}

/**
 * One action serves all the cards: while an answer is on its way the buttons of each are disabled,
 * and answer.row is compared with the invitation's id to mark the card it belongs to.
 */
function Invitations({invitations}: {invitations: TeamInvitation[]}) {
  const {colors} = useAppTheme()
  const answer = useAction(tellTeamFailure('操作失败'), async (id: string, accept: boolean) => {
    // Answered means gone from the list, whether accepted or declined. With a and b open and a
    // answered, a list of only b gives true and one that still has a gives false. Without a list
    // it is true as well.
    const isAnswered = (mine: MyTeams | void) => !mine?.invitations.some((invitation) => invitation.id === id)
    // Has to settle before the next line; if it rejects, changed('team') is not reached.
    await orFound(respondToTeamInvitation(id, accept), fetchMyTeams, isAnswered)
    await changed('team')
  })
  // The visible words are the same on each card, so the spoken labels add the team's name to tell
  // the buttons apart.
  return (
    <View style={styles.invitations}>
      <Text role="heading" style={[type(17, '700'), {color: colors.text}]}>
        待处理邀请
      </Text>
      {invitations.map(({id, teamName, inviterName}) => (
        <View
          key={id}
          style={[styles.card, {backgroundColor: colors.elevated, borderColor: colors.separator}]}
        >
          <View style={styles.words}>
            <Text style={[type(17, '700'), {color: colors.text}]}>{teamName}</Text>
            <Text style={[type(15), {color: colors.secondaryText}]}>{inviterName} 邀请你加入</Text>
          </View>
          <View style={styles.row}>
            <Button
              soft
              label="拒绝"
              accessibilityLabel={`拒绝${teamName}的邀请`}
              disabled={answer.busy}
              onPress={() => void answer.run(id, false)}
              style={styles.answer}
            />
            <Button
              label="加入"
              accessibilityLabel={`加入${teamName}`}
              busy={answer.row === id}
              disabled={answer.busy}
              onPress={() => void answer.run(id, true)}
              style={styles.answer}
            />
          </View>
        </View>
      ))}
    </View>
  )
}

/**
 * Draws everything from the team it is given and passes only the id on to the route, so the page
 * there has to get the rest by itself.
 */
function TeamCard({team}: {team: Team}) {
  const {colors} = useAppTheme()
  // When it is there the name has a line to itself and may run to two lines; otherwise it shares
  // one with the badge and is cut after the first.
  const ownLine = useOwnLine()
  const router = useRouter()
  const {id, name, members, serviceArea, teamCode, isPublic, isOwner, description} = team
  // `!!` matters for the description: an empty string would otherwise be rendered outside a Text,
  // which React Native does not allow.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`查看${name}，${members.length}人`}
      onPress={() => router.push({pathname: '/team/[id]', params: {id}})}
      style={({pressed}) => [
        styles.card,
        {backgroundColor: colors.elevated, borderColor: colors.separator},
        pressed && styles.pressed,
      ]}
    >
      <View style={styles.row}>
        <TeamTile />
        <View style={styles.words}>
          <View style={[styles.name, ownLine?.row]}>
            <Text
              numberOfLines={ownLine ? 2 : 1}
              style={[type(17, '700'), styles.nameText, {color: colors.text}]}
            >
              {name}
            </Text>
            {isOwner && <StatusPill label="我管理的" />}
          </View>
          <Text style={[type(14), {color: colors.secondaryText}]}>
            {peopleAndPlace(members.length, serviceArea)}
          </Text>
          <Text selectable style={[type(14), styles.code, {color: colors.secondaryText}]}>
            团队号 {teamCode} · {isPublic ? '公开' : '私密'}
          </Text>
        </View>
        <SymbolView name="chevron.right" size={18} tintColor={colors.tertiaryText} />
      </View>
      {!!description && (
        <Text numberOfLines={2} style={[typography.body, {color: colors.secondaryText}]}>
          {description}
        </Text>
      )}
    </Pressable>
  )
}

/**
 * nameText may shrink, so a long name gives way to the badge beside it. Tabular figures give all
 * digits the same width, in the number of teams and in the team codes. empty follows card in the
 * style list and adds only height and centring to it.
 */
const styles = StyleSheet.create({
  panel: {padding: 16, gap: 14},
  loading: {minHeight: 220, alignItems: 'center', justifyContent: 'center'},
  card: {padding: 14, gap: 12, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  pressed: {opacity: 0.7},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  words: {flex: 1, minWidth: 0, gap: 2},
  figure: {...type(28, '700'), fontVariant: ['tabular-nums']},
  half: {flex: 1, minHeight: 48},
  invitations: {gap: 10},
  answer: {flex: 1, minHeight: 46},
  name: {flexDirection: 'row', alignItems: 'center', gap: 8},
  nameText: {flexShrink: 1},
  code: {fontVariant: ['tabular-nums']},
  empty: {minHeight: 210, alignItems: 'center', justifyContent: 'center'},
  centred: {textAlign: 'center'},
})

/*
 * Lists a team's members and lets its owner remove the others. A press on a row's button asks
 * first, and only the destructive answer runs the removal with that member's id. The one action
 * serves all rows, so its state decides both which row reads as being worked on and whether the
 * buttons can be pressed.
 */
import {StyleSheet, Text, View} from 'react-native'
import {changed} from '@/api/queries/changed'
import {orSeenInTeam} from '@/api/queries/teams'
import type {Team, TeamMember} from '@/api/schema/team'
import {removeTeamMember} from '@/api/teams'
import {TextButton} from '@/shell/controls/text-button'
import {useAction} from '@/shell/controls/use-action'
import {Section} from '@/shell/lists/rows'
import {StatusPill} from '@/shell/looks/status-pill'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {semanticColors, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {tellTeamFailure} from './tell-team-failure'
import {ToolHeading} from './tool-heading'

/** Who belongs to a team. Its owner may remove the others. */
export function TeamMembers({team: {id, members, isOwner}}: {team: Team}) {
  const {colors, scheme, isDark} = useAppTheme()
  const remove = useAction(tellTeamFailure('操作失败'), async (memberId: string) => {
    // The test demands a team that is there and no longer has the member. Without the !!team
    // check, a team that couldn't be found would pass for a finished removal.
    await orSeenInTeam(
      id,
      removeTeamMember(id, memberId),
      (team) => !!team && team.members.every((member) => member.id !== memberId),
    )
    // Awaited so that the action lasts until this settles; otherwise the removed member's row
    // could offer its button again before the list is renewed.
    await changed('team')
  })
  // The id here is the member's and shadows the team's, which the action above already holds.
  const confirm = ({id, nickname}: TeamMember) =>
    showDialog(`移除${nickname}？`, '该成员会立即离开团队。', [
      {text: '取消', style: 'cancel'},
      {text: '移除', style: 'destructive', onPress: () => void remove.run(id)},
    ])
  const {content: purple} = semanticColors
  return (
    <>
      <ToolHeading title="团队成员" line={`${members.length} 位成员 · 在这里查看和管理团队成员`} />
      <Section>
        {members.map((member) => {
          const {id, nickname, account, avatarUrl, role} = member
          // Tells whether this row is the owner's, whereas isOwner is about the person looking.
          // The button needs isOwner without isLead, so owners can't remove themselves here.
          const isLead = role === 'owner'
          return (
            <View key={id} style={styles.row}>
              <UserAvatar
                uri={avatarUrl}
                label={nickname}
                size={46}
                backgroundColor={isLead ? (isDark ? purple.darkSoft : purple.lightSoft) : colors.elevated}
                textColor={isLead ? purple[scheme] : colors.text}
              />
              <View style={styles.words}>
                <View style={styles.name}>
                  <Text numberOfLines={1} style={[type(17, '600'), styles.nickname, {color: colors.text}]}>
                    {nickname}
                  </Text>
                  {isLead && <StatusPill label="负责人" />}
                </View>
                <Text selectable style={[type(14), {color: colors.secondaryText}]}>
                  {account ? `账号：${account}` : '账号未设置'}
                </Text>
              </View>
              {isOwner && !isLead && (
                <TextButton
                  label={remove.row === id ? '处理中' : '移除'}
                  accessibilityLabel={`移除${nickname}`}
                  color={colors.destructiveText}
                  disabled={remove.busy}
                  onPress={() => confirm(member)}
                />
              )}
            </View>
          )
        })}
      </Section>
    </>
  )
}

/**
 * A long nickname shrinks and is cut to one line, which leaves room for the pill beside it.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 68,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  words: {flex: 1, minWidth: 0, gap: 2},
  name: {flexDirection: 'row', alignItems: 'center', gap: 8},
  nickname: {flexShrink: 1},
})

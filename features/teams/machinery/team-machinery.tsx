/*
 * Shows the machines lent to a team, then those of one picked member, then the requests still
 * waiting for an answer. Two polled queries feed it. Their answers are reduced to distinct lent
 * machines and pending requests, and MemberMachines gets both lists to work out its buttons. The
 * picked member and the content of the sheet are kept here, and both lists of machines open the
 * same sheet.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {teamMachineryQuery, teamMachineryRequestsQuery} from '@/api/queries/teams'
import type {Team} from '@/api/schema/team'
import {useAuth} from '@/api/session'
import {ToolHeading} from '@/features/teams/tool-heading'
import {useTeamPoll} from '@/features/teams/use-team-poll'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {useFresh} from '@/shell/pages/use-fresh'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {LentMachine} from './lent-machine'
import {MachineSheet, type ShownMachine} from './machine-sheet'
import {MemberMachines} from './member-machines'
import {MemberPicker} from './member-picker'

/** The machines that stand ready for a team, and those that its members could lend. */
export function TeamMachinery({team}: {team: Team}) {
  const {id, members} = team
  const {colors} = useAppTheme()
  const userId = useAuth(({user}) => user?.id)
  const refetchInterval = useTeamPoll()
  // Both lists are fetched again at the same interval, so what other members lend or ask for turns
  // up while the page is open.
  const access = useQuery({...teamMachineryQuery(id), refetchInterval})
  const requests = useQuery({...teamMachineryRequestsQuery(id), refetchInterval})
  useFresh(['team-machinery-access', 'team-machinery-requests', 'public-machinery-profile'])
  // Starts with the signed-in person. The id may belong to nobody in the team, which is settled
  // where picked is worked out.
  const [pickedId, setPickedId] = useState(userId)
  // Closing changes only isOpen and keeps the machine, so the sheet does not lose its content as
  // it closes.
  const [sheet, setSheet] = useState<{isOpen: boolean; machine?: ShownMachine}>({isOpen: false})
  const open = (machine: ShownMachine) => setSheet({isOpen: true, machine})

  // Without anybody in the owner role the first member takes the place. In a team without members
  // it is undefined, and the part for one member's machines is left out.
  const lead = members.find(({role}) => role === 'owner') ?? members[0]
  // Looked up on each render, so when the picked member is no longer in the team the lead is shown
  // instead.
  const picked = members.find(({id}) => id === pickedId) ?? lead
  // Owner, name and type together make one machine, so two members' machines of the same name stay
  // apart.
  const byMachine = access.data?.map(
    (machine) => [[machine.ownerId, machine.machineName, machine.machineType].join('::'), machine] as const,
  )
  // A Map keeps the last record for a key at the place of the first. Records A, B and a second one
  // for A's machine come out as the second A, then B. Before there is data the Map is empty, and
  // so is the list.
  const lent = [...new Map(byMachine).values()]
  // Answered requests drop out here. Without data the list is empty and the block of requests is
  // not drawn.
  const waiting = (requests.data ?? []).filter(({status}) => status === 'pending')
  // What comes late would push everything below from under a finger, and tells what can be done there.
  const isLoading = access.isPending || requests.isPending
  // The first list is held back until both queries have settled, by passing access on with its
  // isPending replaced. MemberMachines is keyed by member, so picking another starts it afresh and
  // no busy state carries over from the one before.
  return (
    <>
      <ToolHeading title="农机安排" line="团队已加入农机与可调用农机管理，支持排班与作业协同" />
      <View style={styles.group}>
        <Heading
          title="团队目前的农机"
          count={access.data && lent.length}
          subtitle="已加入团队，可直接用于排班和作业"
        />
        <ListState query={{...access, isPending: isLoading}} loading={{line: '正在读取农机档案'}}>
          {() =>
            lent.length ? (
              lent.map((machine) => (
                <LentMachine
                  key={machine.id}
                  machine={machine}
                  owner={members.find(({id}) => id === machine.ownerId)}
                  onOpen={open}
                />
              ))
            ) : (
              <View style={[styles.empty, {borderColor: colors.separator}]}>
                <SymbolView name="gearshape.2.fill" size={30} tintColor={colors.tertiaryText} />
                <Text style={[type(17, '600'), {color: colors.text}]}>还没有团队农机</Text>
                <Text style={[typography.body, styles.centred, {color: colors.secondaryText}]}>
                  从下方负责人的农机档案中选择加入
                </Text>
              </View>
            )
          }
        </ListState>
      </View>
      {!isLoading && (
        <>
          <View style={[styles.line, {backgroundColor: colors.separator}]} />
          <View style={styles.group}>
            <Heading title="可调用的农机" subtitle="默认展示负责人，也可选择其他成员邀请加入" />
            <MemberPicker members={members} pickedId={picked?.id} onPick={setPickedId} />
            {picked && (
              <MemberMachines
                key={picked.id}
                team={team}
                member={picked}
                isMe={picked.id === userId}
                lent={lent}
                waiting={waiting}
                onOpen={open}
              />
            )}
          </View>
        </>
      )}
      {waiting.length > 0 && (
        <View style={[styles.requests, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
          <View style={styles.head}>
            <Text role="heading" style={[type(17, '700'), {color: colors.text}]}>
              申请动态
            </Text>
            <Text style={[type(13, '700'), styles.badge]}>{waiting.length}</Text>
          </View>
          {waiting.map(({id, machineName, requesterName}) => (
            <View key={id}>
              <Text style={[type(16, '600'), {color: colors.text}]}>{machineName}</Text>
              <Text style={[type(14), {color: colors.secondaryText}]}>
                {requesterName} 发起 · 等待对方同意
              </Text>
            </View>
          ))}
        </View>
      )}
      <MachineSheet
        open={sheet.isOpen}
        machine={sheet.machine}
        onClose={() => setSheet({...sheet, isOpen: false})}
      />
    </>
  )
}

/**
 * count is undefined until the machines are there, which hides it; an empty list gives 0, which is
 * shown.
 */
type HeadingProps = {title: string; count?: number; subtitle: string}

function Heading({title, count, subtitle}: HeadingProps) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.heading}>
      <View style={styles.head}>
        <Text role="heading" style={[type(20, '700'), {color: colors.text}]}>
          {title}
        </Text>
        {count !== undefined && (
          <Text style={[type(16), styles.count, {color: colors.secondaryText}]}>{count} 台</Text>
        )}
      </View>
      <Text style={[type(14), {color: colors.secondaryText}]}>{subtitle}</Text>
    </View>
  )
}

/**
 * The badge has fixed colours for text and ground, so it looks the same in both schemes. Its
 * hidden overflow lets the ground follow the rounded corners.
 */
const styles = StyleSheet.create({
  group: {gap: 12},
  heading: {gap: 2},
  head: {flexDirection: 'row', alignItems: 'center', gap: 8},
  count: {flexShrink: 0},
  line: {height: StyleSheet.hairlineWidth},
  empty: {
    minHeight: 150,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 16,
    borderWidth: 1,
    borderRadius: radii.card,
  },
  centred: {textAlign: 'center'},
  requests: {padding: 14, gap: 12, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  badge: {
    minWidth: 24,
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: 11,
    overflow: 'hidden',
    textAlign: 'center',
    color: '#111827',
    backgroundColor: '#E9A23B',
  },
})

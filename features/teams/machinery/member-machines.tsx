/*
 * Lists one member's machines and gives each the button that fits the viewer: lend, take back, ask
 * or wait. The machines are queried here, while the lent and the asked-for ones are handed in.
 * Each machine is looked up in both lists, and machineAction turns the result into an action,
 * which then picks the handler here and the button's look in MachineRow. Lending, asking and
 * taking back each send their request first and then wait for changed('teamMachinery').
 */
import {useQuery} from '@tanstack/react-query'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {changed} from '@/api/queries/changed'
import {publicMachineryQuery} from '@/api/queries/people'
import type {MachineItem} from '@/api/schema/machinery'
import type {Team, TeamMember} from '@/api/schema/team'
import {
  isSameMachine,
  type Machine,
  type TeamMachineryAccess,
  type TeamMachineryRequest,
} from '@/api/schema/team-tools'
import {addTeamMachinery, requestTeamMachinery, revokeTeamMachinery} from '@/api/team-tools'
import {tellTeamFailure} from '@/features/teams/tell-team-failure'
import {successBuzz} from '@/platform/screen/haptics'
import {Button} from '@/shell/controls/button'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {StatusPill} from '@/shell/looks/status-pill'
import {useLargeType, useOwnLine} from '@/shell/looks/use-large-type'
import {pressed as underFinger, radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {type MachineAction, machineAction} from './machine-action'
import {MachinePicture} from './machine-picture'
import type {ShownMachine} from './machine-sheet'

/**
 * Has to stand above the buttons table, which reads green and blue as soon as the module loads.
 * The components pick the shade by scheme instead.
 */
const {contract: green, task: blue, content: purple} = semanticColors

type MemberMachinesProps = {
  team: Team
  member: TeamMember
  /**
   * Decides between lending and asking, and wins over leading the team.
   */
  isMe: boolean
  /**
   * Covers the whole team, not just this member, so a match has to compare the owner too.
   */
  lent: TeamMachineryAccess[]
  /** What somebody was asked for and has not answered. */
  waiting: TeamMachineryRequest[]
  onOpen: (machine: ShownMachine) => void
}

/** The machines of one member, and what can be done with them. */
export function MemberMachines({team, member, isMe, lent, waiting, onOpen}: MemberMachinesProps) {
  const {colors, scheme, isDark} = useAppTheme()
  const {id: ownerId, nickname, role} = member
  // The same query that LentMachine makes for its pictures, so for one owner both draw on one
  // cached answer.
  const machinery = useQuery(publicMachineryQuery(ownerId))

  // Picks out name and type, as the item holds more than the request takes. The buzz follows both
  // awaits, so a failure in either skips it.
  const lend = useAction(tellTeamFailure('加入失败'), async ({machineName, machineType}: Machine) => {
    await addTeamMachinery(team.id, {machineName, machineType})
    await changed('teamMachinery')
    successBuzz()
  })
  // Unlike lending, this names the owner, because the machine belongs to somebody else. Nothing is
  // lent yet when it ends: the dialog says that the other side must agree first.
  const ask = useAction(tellTeamFailure('申请失败'), async ({machineName, machineType}: Machine) => {
    await requestTeamMachinery(team.id, {ownerId, machineName, machineType})
    await changed('teamMachinery')
    successBuzz()
    showDialog('申请已发送', '对方同意后，这台农机会自动加入团队。')
  })
  // Takes the id of the access record, not the machine: it is the loan that is revoked.
  const takeBack = useAction(tellTeamFailure('下架失败'), async (accessId: string) => {
    await revokeTeamMachinery(team.id, accessId)
    await changed('teamMachinery')
  })
  // One flag for the whole list: while one action runs, the buttons of all rows are disabled.
  const busy = lend.busy || ask.busy || takeBack.busy
  // The only one of the actions that asks first. Nothing is sent unless the destructive button is
  // pressed.
  const confirm = (accessId: string) =>
    showDialog('下架这台农机？', '下架后仍保留历史记录，可再次从档案中调用。', [
      {text: '取消', style: 'cancel'},
      {text: '下架', style: 'destructive', onPress: () => void takeBack.run(accessId)},
    ])

  // For a lead who looks at their own machines the first case wins, so the badge calls them their
  // own.
  const badge = isMe ? '我的设备' : team.isOwner ? '可发起调用' : '仅查看'
  // Goes by the role of the member shown, not of the viewer: a lead's badge is green whoever looks
  // at it.
  const tone = role === 'owner' ? green : purple
  return (
    <>
      <View style={styles.row}>
        <Text role="heading" style={[type(17, '700'), styles.words, {color: colors.text}]}>
          {nickname}的农机
        </Text>
        <StatusPill large label={badge} inks={[tone[scheme], isDark ? tone.darkSoft : tone.lightSoft]} />
      </View>
      <ListState
        query={machinery}
        loading={{line: '正在读取农机档案'}}
        failed={{title: '暂时无法读取农机档案'}}
      >
        {(profile) => {
          // Tells why the list is empty. One's own always gives 'mine', even without a profile;
          // for somebody else a missing profile gives 'hidden' and one without machines gives
          // 'empty'.
          const none = nothing[isMe ? 'mine' : profile ? 'empty' : 'hidden']
          return profile?.machineItems.length ? (
            profile.machineItems.map((machine, index) => {
              // With the owner compared as well, a like machine of another member does not count
              // as this one.
              const isSame = (other: Machine & {ownerId: string}) =>
                other.ownerId === ownerId && isSameMachine(other, machine)
              // Kept as a record rather than a yes or no, since taking back needs its id.
              const access = lent.find(isSame)
              // For example, the lead looks at a member's machine with a pending request: not
              // mine, not lent, asked, which gives 'wait'. Once it is lent the action is undefined
              // and the button goes.
              const action = machineAction(
                {isMine: isMe, isLent: !!access, isAsked: waiting.some(isSame)},
                team.isOwner,
              )
              // Has an entry for each action, as it is indexed by one. 'wait' does nothing, and
              // its button is disabled besides.
              const acts = {
                lend: () => void lend.run(machine),
                ask: () => void ask.run(machine),
                // machineAction gives 'takeBack' only for a lent machine, so access is there; the
                // check is for the type.
                takeBack: () => access && confirm(access.id),
                wait: () => {},
              }
              return (
                <MachineRow
                  key={index}
                  machine={machine}
                  ownerName={nickname}
                  isLent={!!access}
                  action={action}
                  busy={busy}
                  onAct={() => action && acts[action]()}
                  onOpen={onOpen}
                />
              )
            })
          ) : (
            <View style={[styles.message, {borderColor: colors.separator}]}>
              <SymbolView name="tray" size={26} tintColor={colors.tertiaryText} />
              <View style={styles.words}>
                <Text style={[type(16, '600'), {color: colors.text}]}>{none.title}</Text>
                <Text style={[type(14), {color: colors.secondaryText}]}>{none.line}</Text>
              </View>
            </View>
          )
        }}
      </ListState>
    </>
  )
}

const nothing = {
  mine: {title: '还没有添加农机', line: '在“我的 → 农机档案”里添加'},
  empty: {title: '暂无更多可调用农机', line: '该成员的农机已全部加入，或档案暂时为空'},
  hidden: {title: '对方尚未公开农机档案', line: '可以提醒成员先完善并公开农机档案'},
}

/**
 * Entries without fill and color get theirs from MachineRow, where they can follow the scheme. The
 * Record type demands an entry for each new action.
 */
const buttons: Record<MachineAction, {label: string; icon: string; fill?: string; color?: string}> = {
  takeBack: {label: '取消', icon: 'minus'},
  lend: {label: '加入', icon: 'plus', fill: green.light, color: '#FFFFFF'},
  ask: {label: '调用', icon: 'paperplane.fill', fill: blue.light, color: '#FFFFFF'},
  wait: {label: '申请中', icon: 'clock'},
}

type MachineRowProps = {
  machine: MachineItem
  ownerName: string
  isLent: boolean
  /**
   * Undefined when the viewer can only look; the row then has no button.
   */
  action?: MachineAction
  busy: boolean
  onAct: () => void
  onOpen: (machine: ShownMachine) => void
}

/**
 * The part that opens the details and the action button lie side by side, not one inside the
 * other, so pressing the button does not open the sheet.
 */
function MachineRow({machine, ownerName, isLent, action, busy, onAct, onOpen}: MachineRowProps) {
  const {colors, scheme, isDark} = useAppTheme()
  const isLarge = useLargeType()
  const ownLine = useOwnLine()
  const {machineName, machineType, ownership, description, imageUrls} = machine
  const button = action && buttons[action]
  // Colours for a button that brings none: green for taking back, muted for waiting.
  const quiet =
    action === 'takeBack'
      ? {color: green[scheme], fill: isDark ? green.darkSoft : green.lightSoft}
      : {color: colors.secondaryText, fill: colors.primaryButtonSoft}
  // The table's colours win where it has them. 'lend' has both and becomes white on green; 'wait'
  // has neither and takes both from quiet.
  const {color = quiet.color, fill = quiet.fill} = button ?? {}
  return (
    <View
      style={[styles.card, ownLine?.row, {backgroundColor: colors.surface, borderColor: colors.separator}]}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`查看${machineName}`}
        onPress={() =>
          onOpen({machineName, machineType, ownerName, isLent, ownership, description, imageUrls})
        }
        style={({pressed}) => [styles.machine, ownLine?.alone, pressed && underFinger]}
      >
        <MachinePicture photo={imageUrls[0]} />
        <View style={styles.words}>
          <Text numberOfLines={2} style={[type(16, '700'), {color: colors.text}]}>
            {machineName}
          </Text>
          <Text numberOfLines={isLarge ? 2 : 1} style={[type(14), {color: colors.secondaryText}]}>
            {machineType || '未分类'} · {ownerName}
          </Text>
          <Text style={[type(14), {color: colors.tint}]}>查看详情</Text>
        </View>
      </Pressable>
      {button && (
        <Button
          label={button.label}
          accessibilityLabel={`${button.label}${machineName}`}
          icon={<SymbolView name={button.icon} size={16} tintColor={color} />}
          fill={fill}
          color={color}
          disabled={busy || action === 'wait'}
          onPress={onAct}
          style={[
            styles.action,
            ownLine?.alone,
            action === 'takeBack' && {borderWidth: 1, borderColor: green[scheme]},
          ]}
          labelStyle={type(15, '600')}
        />
      )}
    </View>
  )
}

/**
 * machine and words take the free width and may shrink, so a long name gives way to the button
 * beside it.
 */
const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 8},
  words: {flex: 1, minWidth: 0, gap: 2},
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 12,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
  },
  machine: {flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: 12},
  action: {minHeight: 44, gap: 4, paddingHorizontal: 12},
  message: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderWidth: 1,
    borderRadius: radii.card,
  },
})

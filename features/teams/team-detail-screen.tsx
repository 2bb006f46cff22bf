/*
 * Draws the main page of one team: its name, facts, today's attendance and announcement, the ways
 * into its tools, and its settings. The route's id goes to WithTeam, which hands a loaded team to
 * the page, and the parts below read from that one object instead of keeping copies. Changes to
 * the team follow one path: send the request with a test of how the team should look afterwards,
 * then call changed('team'). An invitation differs, as it leaves the team itself as it is until
 * somebody accepts.
 */
import {useLocalSearchParams, useRouter} from 'expo-router'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {changed} from '@/api/queries/changed'
import {orSeenInTeam} from '@/api/queries/teams'
import type {Team} from '@/api/schema/team'
import {dissolveTeam, inviteTeamMember, leaveTeam, updateTeamVisibility} from '@/api/teams'
import {Button} from '@/shell/controls/button'
import {Field} from '@/shell/controls/field'
import {SwitchRow} from '@/shell/controls/switch-row'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {Section} from '@/shell/lists/rows'
import {useOwnLine} from '@/shell/looks/use-large-type'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useFresh} from '@/shell/pages/use-fresh'
import {useGoBack} from '@/shell/pages/use-go-back'
import {pressed as underFinger, radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {FormDialog} from './form-dialog'
import {TeamAnnouncement} from './team-announcement'
import {TeamTile} from './team-tile'
import {TeamToday} from './team-today'
import {tellTeamFailure} from './tell-team-failure'
import {WithTeam} from './with-team'

/** One of the signed-in person's teams, with all that is done in it. */
export function TeamDetailScreen() {
  const {id} = useLocalSearchParams<{id: string}>()
  const {colors} = useAppTheme()
  useFresh(['my-teams', 'team-collaboration'])
  return (
    <GlassScreen
      title="团队管理"
      backAccessibilityLabel="返回"
      backgroundColor={colors.elevated}
      topSpacing={16}
      contentContainerStyle={styles.content}
    >
      <WithTeam id={id}>{(team) => <TeamPage team={team} />}</WithTeam>
    </GlassScreen>
  )
}

/**
 * Kept apart from the screen so that its hooks and children can count on a team being there. The
 * dialog's open state lives here because the button that opens it and the dialog itself are
 * siblings.
 */
function TeamPage({team}: {team: Team}) {
  const {id, name, members, isPublic, isOwner} = team
  const {colors, isDark} = useAppTheme()
  const router = useRouter()
  // May be undefined, hence the optional chaining throughout. Where it is given, its styles stand
  // after the page's own in each array and so win over them.
  const ownLine = useOwnLine()
  const [isInviting, setIsInviting] = useState(false)
  // The tools share one route and differ only in the tool parameter, so these strings must match
  // what that route understands.
  const open = (tool: string) => router.push({pathname: '/team/[id]/tool/[tool]', params: {id, tool}})
  return (
    <>
      <View style={[styles.row, ownLine?.row]}>
        <TeamTile size={56} />
        <View style={[styles.words, ownLine?.rest]}>
          <Text role="heading" style={[type(22, '700'), {color: colors.text}]}>
            {name}
          </Text>
          <Text style={[type(15), {color: colors.secondaryText}]}>
            {members.length} 位成员 · {isPublic ? '公开团队' : '私密团队'}
          </Text>
        </View>
        {isOwner && (
          <Button
            label="邀请"
            accessibilityLabel="邀请成员"
            icon={<SymbolView name="person.badge.plus" size={20} tintColor={colors.primaryButtonText} />}
            onPress={() => setIsInviting(true)}
            style={[styles.invite, ownLine?.alone]}
          />
        )}
      </View>

      <Pressable
        accessibilityRole="button"
        onPress={() => router.push({pathname: '/team/[id]/workspace', params: {id, teamName: name}})}
        style={({pressed}) => [
          styles.workspace,
          {backgroundColor: isDark ? '#27272A' : '#111827'},
          pressed && styles.pressedWorkspace,
        ]}
      >
        <SymbolView name="bubble.left.and.bubble.right.fill" size={26} tintColor="#FFFFFF" />
        <View style={styles.words}>
          <Text style={[type(17, '700'), styles.white]}>进入团队协作空间</Text>
          <Text style={[type(14), styles.pale]}>群聊、任务和今日进度都在这里</Text>
        </View>
        <SymbolView name="chevron.right" size={18} tintColor="#FFFFFF" />
      </Pressable>

      <Section>
        <InfoRow icon="number" label="团队号" value={team.teamCode} />
        <InfoRow icon="location.fill" label="服务范围" value={team.serviceArea || '暂未设置'} />
        <InfoRow icon="text.alignleft" label="团队介绍" value={team.description || '暂未填写'} />
      </Section>

      <View style={styles.group}>
        <View>
          <Text role="heading" style={[type(18, '700'), {color: colors.text}]}>
            今日协作
          </Text>
          <Text style={[type(14), {color: colors.secondaryText}]}>到岗情况与当天农活安排</Text>
        </View>
        <TeamToday teamId={id} />
        <TeamAnnouncement team={team} />
      </View>

      <View style={styles.tools}>
        <Tool
          icon="calendar"
          color={semanticColors.task}
          title="排班计划"
          line="安排人员与作业日期"
          onPress={() => open('schedule')}
        />
        <Tool
          icon="gearshape.2.fill"
          color={semanticColors.content}
          title="农机安排"
          line="记录设备与负责人"
          onPress={() => open('machinery')}
        />
        <Tool
          icon="doc.text.fill"
          color={semanticColors.completed}
          title="作业记录"
          line="沉淀每日农活进度"
          onPress={() => open('logs')}
        />
        <Tool
          icon="person.2.fill"
          color={semanticColors.contract}
          title="团队成员"
          line={`${members.length} 位团队成员`}
          onPress={() => open('members')}
        />
      </View>

      <TeamSettings team={team} />
      <InviteDialog teamId={id} open={isInviting} onClose={() => setIsInviting(false)} />
    </>
  )
}

/**
 * One fact about the team. With ownLine the value takes that style instead of styles.value rather
 * than on top of it; merged, the right alignment meant for a shared line could linger on a line of
 * its own.
 */
function InfoRow({icon, label, value}: {icon: string; label: string; value: string}) {
  const {colors} = useAppTheme()
  const ownLine = useOwnLine()
  return (
    <View style={[styles.row, styles.listed, ownLine?.row]}>
      <SymbolView name={icon} size={20} tintColor={colors.secondaryText} />
      <Text style={[type(16), {color: colors.text}]}>{label}</Text>
      <Text selectable style={[type(16), ownLine?.alone ?? styles.value, {color: colors.secondaryText}]}>
        {value}
      </Text>
    </View>
  )
}

/**
 * The colour is a whole entry of semanticColors, not a single shade, so that Tool can pick the one
 * for the current scheme itself. 'task' only names the shape; other entries are passed as well.
 */
type ToolProps = {
  icon: string
  color: (typeof semanticColors)['task']
  title: string
  line: string
  onPress: () => void
}

function Tool({icon, color, title, line, onPress}: ToolProps) {
  const {colors, scheme} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({pressed}) => [
        styles.tool,
        {backgroundColor: colors.surface, borderColor: colors.separator},
        pressed && styles.pressedTool,
      ]}
    >
      <SymbolView name={icon} size={26} tintColor={color[scheme]} />
      <Text style={[type(17, '700'), {color: colors.text}]}>{title}</Text>
      <Text style={[type(14), {color: colors.secondaryText}]}>{line}</Text>
    </Pressable>
  )
}

/**
 * Owner and member end their tie to a team differently, yet the page treats both alike: one row,
 * one warning, one call with the team's id. Keeping words and call in the same entry prevents a
 * warning about leaving from standing before a call that dissolves the team.
 */
const ends = {
  owner: {
    icon: 'trash',
    label: '解散团队',
    message: '所有成员关系和未处理邀请都将失效，此操作无法撤销。',
    end: dissolveTeam,
  },
  member: {
    icon: 'rectangle.portrait.and.arrow.right',
    label: '退出团队',
    message: '退出后，需要负责人再次邀请才能重新加入。',
    end: leaveTeam,
  },
}

/**
 * Everybody gets the row that ends their membership, while the visibility switch is for the owner.
 * The role is read from the team at each render and selects the entry of ends.
 */
function TeamSettings({team: {id, isPublic, isOwner}}: {team: Team}) {
  const {colors} = useAppTheme()
  const goBack = useGoBack()
  const {icon, label, message, end} = ends[isOwner ? 'owner' : 'member']
  // The switch shows the team's own isPublic, not a local guess, so it moves only when new team
  // data arrives. Awaiting changed keeps the action running until that call settles, and the
  // switch stays disabled meanwhile. The inner isPublic is the wanted value and shadows the
  // current one.
  const setPublic = useAction(tellTeamFailure('操作失败'), async (isPublic: boolean) => {
    await orSeenInTeam(id, updateTeamVisibility(id, isPublic), (team) => team?.isPublic === isPublic)
    await changed('team')
  })
  // Here the team's absence is the sign of success, for dissolving and leaving alike. Nothing
  // waits for changed, because the page is left right afterwards through goBack and has no fresh
  // team to show.
  const finish = useAction(
    tellTeamFailure('操作失败'),
    async () => {
      await orSeenInTeam(id, end(id), (team) => !team)
      void changed('team')
    },
    goBack,
  )
  // The action starts only from the destructive button; pressing the row merely asks. The label
  // serves as question and as answer, so both name the same deed.
  const confirm = () =>
    showDialog(`${label}？`, message, [
      {text: '取消', style: 'cancel'},
      {text: label, style: 'destructive', onPress: () => void finish.run()},
    ])
  return (
    <Section title="团队设置">
      {isOwner && (
        <SwitchRow
          icon={isPublic ? 'globe' : 'lock.fill'}
          label="公开团队"
          line={isPublic ? '其他用户可查看并通过团队号加入' : '仅受邀成员可以加入团队'}
          value={isPublic}
          disabled={setPublic.busy}
          onChange={(isPublic) => void setPublic.run(isPublic)}
        />
      )}
      <Pressable
        accessibilityRole="button"
        aria-busy={finish.busy}
        disabled={finish.busy}
        onPress={confirm}
        style={({pressed}) => [styles.row, styles.listed, (pressed || finish.busy) && underFinger]}
      >
        <SymbolView name={icon} size={22} tintColor={colors.destructiveText} />
        <Text style={[type(17, '600'), {color: colors.destructiveText}]}>{label}</Text>
      </Pressable>
    </Section>
  )
}

/**
 * Stays mounted while closed, so an account typed but not sent is still in the field when the
 * dialog opens again.
 */
function InviteDialog({teamId, open, onClose}: {teamId: string; open: boolean; onClose: () => void}) {
  const [account, setAccount] = useState('')
  // Several things may happen while an invitation is on its way, so the field is compared with
  // what was sent. If 'li' was sent and the field now says 'wang', it is neither cleared nor
  // closed. The comparison uses the untrimmed text, because that is what the field holds: ' li '
  // is sent as 'li' but matched as ' li '.
  const invite = useAction(
    '操作失败',
    async (sent: string) => {
      await inviteTeamMember(teamId, sent.trim())
      setAccount((now) => (now === sent ? '' : now))
      showDialog('邀请已发送', `${sent.trim()} 接受后会出现在成员列表中。`)
    },
    // It may have been drawn empty by now.
    (_, sent) => open && ['', sent].includes(account) && onClose(),
  )
  // An account of nothing but spaces is stopped here with a message and never reaches the request.
  return (
    <FormDialog
      open={open}
      title="邀请成员"
      line="输入对方的登录账号，邀请接受后会加入团队。"
      onClose={onClose}
      submitLabel="发送邀请"
      busy={invite.busy}
      onSubmit={() => (account.trim() ? void invite.run(account) : showDialog('请输入成员账号'))}
    >
      <Field
        label="成员账号"
        placeholder="成员账号"
        autoCapitalize="none"
        autoCorrect={false}
        value={account}
        change={setAccount}
      />
    </FormDialog>
  )
}

/**
 * Two tools fit in a row: their bases take 80% and a third would need 120%, so it wraps, and
 * flexGrow stretches each pair over the full width. The minWidth of 0 lets the words shrink beside
 * the icon and button instead of pushing them out.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, flexGrow: 1, paddingHorizontal: 16, gap: 20},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  words: {flex: 1, minWidth: 0, gap: 2},
  invite: {minHeight: 44, paddingHorizontal: 14},
  workspace: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    padding: 16,
    borderRadius: radii.card,
  },
  pressedWorkspace: {opacity: 0.78},
  white: {color: '#FFFFFF'},
  pale: {color: 'rgba(255, 255, 255, 0.76)'},
  listed: {minHeight: 54, paddingHorizontal: 16, paddingVertical: 10},
  value: {flex: 1, textAlign: 'right'},
  group: {gap: 12},
  tools: {flexDirection: 'row', flexWrap: 'wrap', gap: 12},
  tool: {
    flexGrow: 1,
    flexBasis: '40%',
    gap: 4,
    padding: 14,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
  },
  pressedTool: {opacity: 0.68},
})

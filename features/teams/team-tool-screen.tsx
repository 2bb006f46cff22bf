/*
 * Turns the route's tool name into a title and a page, and frames that page in a glass screen with
 * a back button. WithTeam looks up the team by id and hands it to the page, which reports its
 * unsaved state back up through tellUnsaved. That state decides how the back button leaves.
 */
import {useLocalSearchParams} from 'expo-router'
import {useState} from 'react'
import {StyleSheet} from 'react-native'
import type {Team} from '@/api/schema/team'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useFresh} from '@/shell/pages/use-fresh'
import {useGoBack} from '@/shell/pages/use-go-back'
import {useAppTheme} from '@/shell/theme'
import {useLeaveEdited} from '@/shell/windows/ask-to-give-up'
import type {TellUnsaved, Unsaved} from '@/shell/windows/use-unsaved'
import {TeamMachinery} from './machinery/team-machinery'
import {TeamSchedule} from './schedule/team-schedule'
import {TeamMembers} from './team-members'
import {TeamWork} from './team-work'
import {WithTeam} from './with-team'

type ToolProps = {team: Team; tellUnsaved: TellUnsaved}

/**
 * Keyed by the last part of the route: the workspace screen opens 'members' here.
 */
const tools: Record<string, {title: string; Page: (props: ToolProps) => React.ReactNode} | undefined> = {
  schedule: {title: '排班计划', Page: TeamSchedule},
  machinery: {title: '农机安排', Page: TeamMachinery},
  logs: {title: '团队工具', Page: TeamWork},
  members: {title: '人员管理', Page: TeamMembers},
}

/** One of the tools of a team. */
export function TeamToolScreen() {
  const {id, tool} = useLocalSearchParams<{id: string; tool?: string}>()
  const {colors} = useAppTheme()
  const [unsaved, setUnsaved] = useState<Unsaved>()
  // Takes both unsaved states apart, since text that was merely typed and a save still under way
  // are different reasons not to leave at once.
  const leave = useLeaveEdited(unsaved === 'typed', unsaved === 'saving', useGoBack())
  useFresh(['my-teams'])
  // A missing or unknown tool name falls back to the schedule.
  const {title, Page} = tools[tool ?? ''] ?? {title: '排班计划', Page: TeamSchedule}
  return (
    <GlassScreen
      title={title}
      backAccessibilityLabel="返回"
      onBack={leave}
      backgroundColor={colors.elevated}
      topSpacing={20}
      contentContainerStyle={styles.content}
    >
      <WithTeam id={id}>{(team) => <Page team={team} tellUnsaved={setUnsaved} />}</WithTeam>
    </GlassScreen>
  )
}

const styles = StyleSheet.create({
  content: {...pageColumn, flexGrow: 1, paddingHorizontal: 16, gap: 20},
})

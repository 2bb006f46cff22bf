export {TeamWorkspaceScreen as default} from '@/features/teams/workspace/team-workspace-screen'

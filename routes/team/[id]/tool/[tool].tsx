export {TeamToolScreen as default} from '@/features/teams/team-tool-screen'

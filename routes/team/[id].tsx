export {TeamDetailScreen as default} from '@/features/teams/team-detail-screen'

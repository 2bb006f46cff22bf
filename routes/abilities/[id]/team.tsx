export {AbilityTeamScreen as default} from '@/features/offers/page/ability-team-screen'

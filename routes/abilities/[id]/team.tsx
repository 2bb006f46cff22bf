export {AbilityTeamPage as default} from '@/features/offers/page/ability-team-page'

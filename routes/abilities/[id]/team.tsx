export {AbilityTeamPage as default} from '@/features/abilities/ability-team-page'

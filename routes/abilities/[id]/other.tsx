export {AbilityOtherPage as default} from '@/features/abilities/ability-other-page'

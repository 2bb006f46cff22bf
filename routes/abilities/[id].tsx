export {AbilityDetail as default} from '@/features/abilities/ability-detail'

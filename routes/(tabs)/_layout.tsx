export {TabLayout as default} from '@/shell/start/tab-layout'

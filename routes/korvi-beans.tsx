export {KorviBeansScreen as default} from '@/features/people/money/korvi-beans-screen'

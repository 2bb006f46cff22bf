export {WalletScreen as default} from '@/features/people/money/wallet-screen'

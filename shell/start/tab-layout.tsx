export {TabNavigator as TabLayout} from './tab-navigator'

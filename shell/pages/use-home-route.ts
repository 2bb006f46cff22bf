import {useAuth} from '@/api/session'

/** Where "home" is: the tabs do not exist for the router while nobody is signed in. */
export const useHomeRoute = () => useAuth(({user}) => (user ? '/' : '/login'))

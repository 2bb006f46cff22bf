import {getAccessToken} from '@/api/wire/tokens'
import {inItsTime} from './in-its-time'

const load = async () => (await import('./tab-navigator')).TabNavigator

/** The router loads every layout at the start, and the sign-in needs no tabs. Whoever is signed in gets them at once. */
async function loadEarly() {
  try {
    if (await getAccessToken()) await load()
  } catch {
    // They are asked for again when they are drawn.
  }
}
void loadEarly()

const Tabs = inItsTime(load)
export const TabLayout = () => <Tabs />

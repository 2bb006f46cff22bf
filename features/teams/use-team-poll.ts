import {useIsFocused} from 'expo-router'

const POLL_MS = 15000

/** How often a page in front asks what the others of a team have done meanwhile. */
export const useTeamPoll = () => useIsFocused() && POLL_MS

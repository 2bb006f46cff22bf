/** The room and all that media need come when one opens. */
export const loadLiveRoom = () => import('./stage/live-stage')

/** The call's window and all that media need come when there is a call. */
export const loadCallRoom = () => import('./call-room')

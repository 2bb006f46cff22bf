/** The device of the tests neither sleeps nor loses its network. */
export const onWake = () => () => {}

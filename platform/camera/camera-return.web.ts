/** A browser lets several pages and views see the same camera. */
export const onCameraReturn = (_listener: () => void) => () => {}

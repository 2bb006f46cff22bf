/**
 * In a browser a call to these does nothing and returns at once.
 */
export const selectionTick = () => {}
export const lightKnock = () => {}
export const firmKnock = () => {}
export const heavyKnock = () => {}
export const successBuzz = () => {}

/**
 * Every call here does nothing, so a browser stays still.
 */
export const selectionTick = () => {}
export const lightKnock = () => {}
export const firmKnock = () => {}
export const successBuzz = () => {}

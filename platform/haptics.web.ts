export const selectionTick = () => {}
export const lightKnock = () => {}

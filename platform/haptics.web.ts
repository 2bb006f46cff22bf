export const selectionTick = () => {}

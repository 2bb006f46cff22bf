/** Screens call this where a selection changes or a drag begins. The Android app stays still on purpose. */
export function selectionHaptic() {}

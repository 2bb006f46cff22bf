/**
 * A finger that drags something no longer presses what it began on, and it selects no text. A mouse would do
 * both at once, so a drag of it is either the one or the other.
 */
const LEAST_DRAG = 10

let pressedAt = {x: 0, y: 0}

addEventListener(
  'pointerdown',
  (event) => {
    pressedAt = event
    const isText = event.target instanceof Element && getComputedStyle(event.target).userSelect === 'text'
    // Gestures listen to pointers only.
    if (isText && event.pointerType === 'mouse') event.stopPropagation()
  },
  true,
)
addEventListener(
  'click',
  (event) => {
    // A key press comes as a click, too, without a place.
    const isDrag = Math.hypot(event.clientX - pressedAt.x, event.clientY - pressedAt.y) > LEAST_DRAG
    if (isDrag && event.detail > 0) event.stopPropagation()
  },
  true,
)

export {}

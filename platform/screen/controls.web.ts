/** What a phone's controls and pages do by themselves, and a browser's have to be told. */
const CONTROLS = ['button', 'tab', 'radio', 'checkbox', 'link'].map((role) => `[role=${role}]`).join()

/**
 * The class that React Native's browser version gives to whatever scrolls up and down, built and in development. Found by
 * a part of its name it would cost the style of everything inside whatever moves, in every frame.
 */
const LIST = ':is(.r-1rnoaur, .r-overflowY-1rnoaur)'

/** The router takes a covered page out of the layout, but not one under a sheet, nor the tab that was left. */
const COVERED_PAGE = "[aria-hidden=true][style*='display: none']"
const UNDER_SHEET = "[aria-hidden=true][style*='display: flex']"
const COVERED_TAB = "[style*='z-index: -1'] > [aria-hidden=true]"
/** A window says by its role that it is open, and stands in the document behind all that it covers. */
const UNDER_WINDOW = 'body > :has(~ * [role=dialog][aria-modal=true]:not([aria-hidden=true]))'
const LEAVING_WINDOW = 'body > :has([role=dialog][aria-modal=true][aria-hidden=true])'

const style = document.createElement('style')
// A slow finger means to press a label, not to select it. Pictures would hide the browser's own ring around what
// the keyboard has reached, and a field shows by its cursor that it was. Bars lie over the ends of many pages, and would
// hide it. An icon beside a long text keeps its size.
// A link among words takes touches above and below them, which moves no line.
// A list takes drags to the side away from the gesture around it, unless it is told as well. Its rows tell their own
// order. A covered page that keeps its layout keeps its place in every list, and nobody can reach or read it, nor does
// it cost a frame.
style.textContent = `
  :where(${CONTROLS}) {user-select: none; -webkit-user-select: none; -webkit-touch-callout: none}
  :where(${CONTROLS}):focus-visible {outline: none}
  :where(:root[data-keys] :is(${CONTROLS})):focus-visible::after {
    content: '';
    position: absolute;
    inset: 0;
    border-radius: inherit;
    box-shadow: inset 0 0 0 2px #101722, inset 0 0 0 3px #FFFFFF;
    pointer-events: none;
  }
  :root[data-keys] [role=switch]:focus-visible {
    inset: -4px;
    width: auto;
    height: auto;
    border-radius: 16px;
    box-shadow: 0 0 0 2px #101722, 0 0 0 3px #FFFFFF;
  }
  :root[data-keys] :focus-visible {scroll-margin-block: 64px 96px}
  :where(input, textarea) {outline: none}
  :where(textarea) {field-sizing: content}
  :where(svg) {flex-shrink: 0}
  span[role=link] {padding-block: 12px}
  [style*='touch-action: pan-y'] ${LIST} {touch-action: pan-y}
  ${LIST} > * > * {reading-flow: source-order}
  ${COVERED_PAGE} {display: flex !important}
  ${UNDER_SHEET}, ${UNDER_WINDOW} {interactivity: inert}
  ${LEAVING_WINDOW} {pointer-events: none}
  ${COVERED_PAGE}, ${COVERED_TAB} {visibility: hidden; content-visibility: hidden}
`
document.head.append(style)

// After typing, a browser takes whatever a finger presses for something that the keyboard has reached.
const noteKeys = (isByKeys: boolean) => document.documentElement.toggleAttribute('data-keys', isByKeys)
addEventListener('keydown', ({key}) => key === 'Tab' && noteKeys(true), true)
addEventListener('pointerdown', () => noteKeys(false), true)

const SPACE_PRESSED = '[role=tab], [role=radio], [role=checkbox]'

// Buttons take the space bar already. On the others it would scroll the page.
addEventListener('keydown', (event) => {
  const {key, target, repeat} = event
  if (key !== ' ' || !(target instanceof HTMLElement) || !target.matches(SPACE_PRESSED)) return
  event.preventDefault()
  if (!repeat) target.click()
})

const STOPS = '[tabindex="0"], input, textarea, a[href]'
const canBeReached = (element: Element) =>
  element.checkVisibility({visibilityProperty: true}) &&
  getComputedStyle(element).getPropertyValue('interactivity') !== 'inert'

let pageOfKeys = location.pathname

// What lies open over its page keeps the keyboard, as a window does by itself. And a page that took the place of
// another one begins with its first control, not somewhere in its list.
addEventListener(
  'keydown',
  (event) => {
    const focused = document.activeElement
    const isNewPage = focused === document.body && location.pathname !== pageOfKeys
    pageOfKeys = location.pathname
    if (event.key !== 'Tab') return
    const area =
      [...document.querySelectorAll('#root [aria-modal=true]')].findLast(canBeReached) ??
      (isNewPage && document.getElementById('root'))
    if (!area) return
    const stops = [...area.querySelectorAll<HTMLElement>(STOPS)].filter(canBeReached)
    const [first, last] = event.shiftKey ? [stops.at(-1), stops[0]] : [stops[0], stops.at(-1)]
    if (!first || (area.contains(focused) && focused !== last)) return
    event.preventDefault()
    first.focus()
  },
  true,
)

/**
 * A window gives the focus back to what had it when the window came. That is nothing any more under a sheet whose code
 * was still on its way, nor when a button's own work brings the window: it is disabled while it works.
 */
let lastFocused: HTMLElement | undefined
function giveBack() {
  if (document.activeElement === document.body && !lastFocused?.closest(UNDER_SHEET))
    lastFocused?.focus({preventScroll: true})
}
const whenDone = new MutationObserver(giveBack)

addEventListener('focusout', ({target, relatedTarget}) => {
  if (relatedTarget || !(target instanceof HTMLElement)) return
  const isWorking = target.matches(':disabled')
  // It may work for a little longer than the window stands open.
  if (isWorking) whenDone.observe(target, {attributeFilter: ['disabled']})
  if (isWorking || target.closest(UNDER_SHEET)) lastFocused = target
  else setTimeout(giveBack)
})
addEventListener('focusin', ({target}) => {
  if (target instanceof Element && target.closest('#root')) lastFocused = undefined
})

/**
 * A finger that drags something no longer presses what it began on, and it selects no text. A mouse would do
 * both at once, so a drag of it is either the one or the other.
 */
const LEAST_DRAG = 10

let pressedAt = {x: 0, y: 0}
let pressedOn: EventTarget[] = []

addEventListener(
  'pointerdown',
  (event) => {
    pressedAt = event
    pressedOn = event.composedPath()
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
    // A long press may have opened another page under the finger, which only then leaves the screen.
    const control = event.target instanceof Element && event.target.closest(CONTROLS)
    const isElsewhere = control && !pressedOn.includes(control)
    if ((isDrag || isElsewhere) && event.detail > 0) event.stopPropagation()
  },
  true,
)

// On a phone, pressing a button leaves the cursor in its field, and the keyboard open.
addEventListener(
  'mousedown',
  (event) => {
    const {target} = event
    const isTyping = document.activeElement?.matches('input, textarea')
    if (!isTyping || !(target instanceof Element) || !target.closest(CONTROLS)) return
    if (getComputedStyle(target).userSelect !== 'text') event.preventDefault()
  },
  true,
)

export {}

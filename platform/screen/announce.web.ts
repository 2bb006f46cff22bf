/** Readers only hear of changes in a region that they know already. */
const region = document.createElement('div')
region.ariaLive = 'polite'
region.style.cssText = 'position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%)'
// What is said stands in the page already, and is not to be found there twice.
const host = document.createElement('div')
host.attachShadow({mode: 'closed'}).append(region)
document.body.append(host)

/** Has a screen reader say what comes without a press, wherever its focus is. */
export function announce(text: string) {
  // The same words once more are no change.
  region.replaceChildren(Object.assign(document.createElement('p'), {textContent: text}))
}

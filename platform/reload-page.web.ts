/** Code that did not arrive is only asked for again by a new page. */
export const reloadPage = () => location.reload()

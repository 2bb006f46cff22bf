/**
 * Code that did not arrive is only asked for again by a new page. Without a connection that would be the browser's
 * own failure, with no way back to what is still there.
 */
export async function reloadPage() {
  const answer = await fetch(location.href, {method: 'HEAD', cache: 'no-store'}).catch(() => undefined)
  if (answer) location.reload()
}

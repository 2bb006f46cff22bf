/** This tab, and the lock that it has as long as it is there. */
export const TAB = `tab ${Date.now()}-${Math.random().toString(36).slice(2)}`

/** Those that were there before this one or have written something since, and are there still. */
const others = new Set<string | undefined>()
export const isOtherTab = (tab?: string) => others.has(tab)

function meet(tab: string) {
  if (others.has(tab)) return
  others.add(tab)
  // Its lock is free once it has gone.
  void navigator.locks?.request(tab, () => void others.delete(tab))
}

/** A page that does not come from this machine or by HTTPS knows nothing of those before it. */
export async function takenLocks() {
  const {held = []} = (await navigator.locks?.query()) ?? {}
  return held.flatMap(({name = ''}) => name)
}

export async function meetOtherTabs() {
  for (const name of await takenLocks()) if (name.startsWith('tab ')) meet(name)
  void navigator.locks?.request(TAB, () => new Promise(() => {}))
}

type News = {tab: string; addresses: string[]}
const channel = new BroadcastChannel('device-files')

export function tellOtherTabs(addresses: string[]) {
  const news: News = {tab: TAB, addresses}
  channel.postMessage(news)
}

/** Calls with the addresses of the files that another tab has changed. */
export function hearOtherTabs(listener: (addresses: string[]) => void) {
  channel.onmessage = ({data: {tab, addresses}}: MessageEvent<News>) => {
    meet(tab)
    listener(addresses)
  }
}

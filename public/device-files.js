// Answers the browser's own copy of the device's files, so that pictures and sounds keep their address.

self.addEventListener('install', (event) => {
  // All else goes to the server at once: an old phone takes its time to wake this worker. Older browsers ask it all the same.
  const others = {condition: {not: {urlPattern: '/device-files/*'}}, source: 'network'}
  event.waitUntil(Promise.resolve(event.addRoutes?.(others)).catch(() => {}))
  self.skipWaiting()
})
// A page that was reloaded past its cache has no worker until one claims it.
self.addEventListener('message', (event) => event.waitUntil(self.clients.claim()))
self.addEventListener('fetch', (event) => {
  const {origin, pathname} = new URL(event.request.url)
  if (origin === self.location.origin && pathname.startsWith('/device-files/'))
    event.respondWith(answer(origin + pathname, event.request.headers.get('range')))
})

async function answer(address, range) {
  const file = await read(address)
  if (!file) return new Response(null, {status: 404})
  const blob = new Blob([file.content], {type: file.content.type})
  const [, start, end] = /^bytes=(\d+)-(\d*)$/.exec(range ?? '') ?? []
  const headers = {
    'Accept-Ranges': 'bytes',
    'Cache-Control': 'no-store',
    'Content-Type': blob.type || 'application/octet-stream',
    // A file that somebody sent must not run as a page of ours.
    'Content-Security-Policy': 'sandbox',
  }
  if (start === undefined) return new Response(blob, {headers})
  const from = Number(start)
  const to = Math.min(end ? Number(end) + 1 : blob.size, blob.size)
  if (from >= to) return new Response(null, {status: 416, headers: {'Content-Range': `bytes */${blob.size}`}})
  return new Response(blob.slice(from, to, blob.type), {
    status: 206,
    headers: {...headers, 'Content-Range': `bytes ${from}-${to - 1}/${blob.size}`},
  })
}

let database
function read(address) {
  database ??= new Promise((resolve, reject) => {
    const request = indexedDB.open('device-files', 1)
    request.onupgradeneeded = () => request.result.createObjectStore('files')
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
  return database.then(
    (opened) =>
      new Promise((resolve, reject) => {
        const request = opened.transaction('files').objectStore('files').get(address)
        request.onsuccess = () => resolve(request.result)
        request.onerror = () => reject(request.error)
      }),
  )
}

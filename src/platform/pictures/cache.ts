import { files } from '../files'
import { painted } from '../pages'
import { storage } from '../storage'

/** The prefix of the storage keys that hold the paths of cached pictures. */
const KEY = 'imageCache-'
const folder = 'imageCache'
/** The limits of the cache, in bytes and pictures: beyond them the oldest copies are deleted. */
const room = 50_000_000
const most = 2000

/** Answers the URL to show for a picture: its cached copy, which needs no network, else the address itself. */
export async function getImageCache(address: string): Promise<string> {
  const path = address && storage.get<string>(KEY + address)
  // Waits for the first paint, which looking up the file would delay.
  if (path) await painted(100)
  return path ? files.url(path).catch(() => address) : address
}

const underWay = new Map<string, Promise<void>>()

/** Caches a picture that has just been shown. The browser still has it, so it isn't transferred again. */
export function cacheImage(address: string): Promise<void> {
  const known =
    underWay.get(address) ??
    keep(address)
      .catch((error) => console.warn(`"${address}" is not kept on the phone`, error))
      .finally(() => underWay.delete(address))
  underWay.set(address, known)
  return known
}

/** Prefetches a picture into the cache, for places without a network. */
export const fetchImage = (address: string): Promise<void> =>
  !address || storage.get(KEY + address) ? Promise.resolve() : cacheImage(address)

/** A small picture as a text, for a record that ends with the login; "" if it can't be had. */
export async function pictureText(address: string): Promise<string> {
  const reply = address ? await fetch(address, { signal: AbortSignal.timeout(10_000) }) : undefined
  if (!reply?.ok) return ''
  const reader = new FileReader()
  const read = new Promise((done) => reader.addEventListener('loadend', done))
  reader.readAsDataURL(await reply.blob())
  await read
  return String(reader.result ?? '')
}

let kept = 0
async function keep(address: string): Promise<void> {
  const reply = await fetch(address, { cache: 'force-cache', signal: AbortSignal.timeout(30_000) })
  const [, end] = /^image\/(\w+)/.exec(reply.headers.get('Content-Type') ?? '') ?? []
  // Some pictures may be seen only while logged in: these aren't cached, so that the server is asked each time.
  const closes = /no-(cache|store)/.test(reply.headers.get('Cache-Control') ?? '')
  if (!reply.ok || !end || closes) return
  const before = storage.get<string>(KEY + address)
  const path = await files.save(await reply.blob(), `${crypto.randomUUID()}.${end}`, folder)
  storage.set(KEY + address, path)
  if (before) await files.remove(before)
  if (kept++ % 100 === 0) await makeRoom()
}

async function makeRoom(): Promise<void> {
  const copies = (await files.list(folder)).sort((a, b) => b.time - a.time)
  let taken = 0
  const gone = new Set(
    copies.filter(({ size }, index) => (taken += size) > room || index >= most).map(({ path }) => path),
  )
  for (const path of gone) await files.remove(path)
  if (!gone.size) return
  for (const key of storage.keys())
    if (key.startsWith(KEY) && gone.has(storage.get<string>(key)!)) storage.remove(key)
}

import { files } from '../files'
import { painted } from '../pages'
import { storage } from '../storage'

/** Begins the key under which the path of an address's copy is stored. */
const KEY = 'imageCache-'
const folder = 'imageCache'
/** Bytes, and pictures, after which the oldest copies make room. */
const room = 50_000_000
const most = 2000

/** What `<img>` shows for an address: the phone's own copy where there is one, which needs no network. */
export async function getImageCache(address: string): Promise<string> {
  const path = address && storage.get<string>(KEY + address)
  // Looking for it would hold up the page that shows it.
  if (path) await painted(100)
  return path ? files.url(path).catch(() => address) : address
}

const underWay = new Map<string, Promise<void>>()

/** Keeps a copy of a picture that has just been shown; what the browser still holds isn't transferred again. */
export function cacheImage(address: string): Promise<void> {
  const known =
    underWay.get(address) ??
    keep(address)
      .catch((error) => console.warn(`"${address}" is not kept on the phone`, error))
      .finally(() => underWay.delete(address))
  underWay.set(address, known)
  return known
}

/** Fetches a picture that may be wanted where there is no network. */
export const fetchImage = (address: string): Promise<void> =>
  !address || storage.get(KEY + address) ? Promise.resolve() : cacheImage(address)

let kept = 0
async function keep(address: string): Promise<void> {
  const reply = await fetch(address, { cache: 'force-cache', signal: AbortSignal.timeout(30_000) })
  const [, end] = /^image\/(\w+)/.exec(reply.headers.get('Content-Type') ?? '') ?? []
  // Some pictures close with the login: the server wants to be asked each time.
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

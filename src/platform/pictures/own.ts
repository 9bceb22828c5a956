import { files, isLocal } from '../files'
import { networkType } from '../http'
import { getImageCache } from './cache'

/**
 * Small versions of the photos that this phone has uploaded, so that they show without a network, too. Their names are
 * the codes of the uploaded files, so they need no entries in the storage.
 */
const folder = 'own'
/** The limit of pictures: beyond it the oldest are deleted. */
const most = 1000
/** The size in bytes from which a picture is scaled down. */
const large = 40_000

/** The codes of all pictures that are there. */
let listed: Promise<Set<string>> | undefined
const codes = () =>
  (listed ??= files.list(folder).then(
    (all) => new Set(all.map(({ name }) => name.replace(/\.jpg$/, ''))),
    () => new Set(),
  ))

/** Finds the file's code in a URL that shows or downloads it, in whatever size. */
function codeIn(address: string): string {
  const [, named, last] =
    /[?&](?:attachCode|fileId)=([^&]+)|\/thumbnail\/([^/?]+)(?:$|\?)/.exec(address) ?? []
  return decodeURIComponent(named ?? last ?? '')
}

let kept = 0
/** Stores a small version of a picture that was uploaded from this path and got this code. It never rejects. */
export const keepOwn = (code: string, path: string): Promise<void> =>
  keep(code, path).catch((error) => console.warn(`No small version of "${path}" is kept`, error))

async function keep(code: string, path: string): Promise<void> {
  // It is read at once, since the upload's copy may be deleted in a moment.
  const [known, bytes] = await Promise.all([codes(), files.read(path).then((file) => file.arrayBuffer())])
  if (!code || known.has(code)) return
  let picture = new Blob([bytes], { type: 'image/jpeg' })
  if (picture.size > large) {
    const { shrink } = await import('./shrink')
    picture = await shrink({ picture, width: 320, quality: 0.7, type: 'image/jpeg' })
  }
  await files.save(picture, `${code}.jpg`, folder)
  known.add(code)
  if (kept++ % 50) return
  const all = (await files.list(folder)).sort((a, b) => b.time - a.time)
  for (const { path } of all.slice(most)) await files.remove(path)
}

/** Deletes them all when the login ends: they show customers' sites, and papers of their user. */
export async function forgetOwn(): Promise<void> {
  for (const { path } of await files.list(folder)) await files.remove(path)
  listed = undefined
}

/** Answers the URL of the phone's small version of a picture on a server; "" if there is none. */
export async function ownPicture(address: string): Promise<string> {
  const code = codeIn(address)
  if (!code || !(await codes()).has(code)) return ''
  return files.url(files.pathOf(`${code}.jpg`, folder)).catch(() => '')
}

/** Answers the URL that shows a picture in full screen. Without a network, that may be the phone's small version. */
export async function fullScreen(address: string): Promise<string> {
  if (isLocal(address)) return files.url(address).catch(() => address)
  const found = await getImageCache(address)
  return (found === address && networkType() === 'none' && (await ownPicture(address))) || found
}

import { date } from '@/lib/date'
import { now } from '@/lib/time'
import { desk } from '../desk'
import { withLoading } from '../feedback'
import { files } from '../files'
import { pick } from '../files/pick'

/** Lets the user choose a film from the album. Answers its local path, or nothing when he cancels. */
export async function chooseFilm(): Promise<string | undefined> {
  const film = desk.album?.find(({ type }) => type.startsWith('video/')) ?? (await fromBrowser())
  // Copying a long film takes a while; the page is blocked meanwhile, since it couldn't take the film after it was
  // left.
  return film && withLoading('处理中', () => keepFilm(film))
}

async function fromBrowser(): Promise<File | undefined> {
  const [film] = await pick({ accept: 'video/*' })
  if (film && !film.type.startsWith('video/')) throw { errMsg: '请选择视频' }
  return film
}

/** Saves a film on the phone's disk, under a name with its date. */
export function keepFilm(film: Blob): Promise<string> {
  const ending = film.type.includes('webm') ? 'webm' : film.type.includes('quicktime') ? 'mov' : 'mp4'
  const name = film instanceof File ? film.name : `VID_${date(now(), 'yyyyMMdd_hhmmss')}.${ending}`
  return files.save(film, name, 'films')
}

export interface Frame {
  picture: Blob
  /** How long the film is. */
  seconds: number
}

/** Answers a preview picture from a film's first moments. Rejects where the phone can't decode the film. */
export async function frameOf(path: string, width = 640): Promise<Frame> {
  const player = document.createElement('video')
  player.muted = true
  player.playsInline = true
  player.preload = 'auto'
  try {
    const ready = heard(player, 'loadeddata')
    player.src = await files.url(path)
    await ready
    const moved = heard(player, 'seeked')
    player.currentTime = Math.min(1, (Number.isFinite(player.duration) ? player.duration : 1) / 2)
    await moved
    const canvas = document.createElement('canvas')
    canvas.width = Math.min(width, player.videoWidth)
    canvas.height = Math.round((canvas.width / player.videoWidth) * player.videoHeight)
    canvas.getContext('2d')!.drawImage(player, 0, 0, canvas.width, canvas.height)
    const picture = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.8))
    if (!picture) throw unreadable
    return { picture, seconds: Number.isFinite(player.duration) ? player.duration : 0 }
  } finally {
    player.removeAttribute('src')
    player.load()
  }
}

const unreadable = { errMsg: '视频无法读取' }

/** Waits for an event of the player, with a timeout: for an unreadable film there may be no event at all. */
function heard(player: HTMLVideoElement, event: string): Promise<unknown> {
  return new Promise((resolve, reject) => {
    player.addEventListener(event, resolve, { once: true })
    player.addEventListener('error', () => reject(unreadable), { once: true })
    setTimeout(() => reject(unreadable), 10_000)
  })
}

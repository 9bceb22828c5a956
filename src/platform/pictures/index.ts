import { date, now } from '@/lib/time'
import { atDesk, desk } from '../desk'
import { openSettings } from '../device'
import { chooseOne, confirmBox, during, hideLoading, showOnlyText } from '../feedback'
import { files, isHeld, isLocal, noRoom } from '../files'
import { saveToDownloads } from '../files/downloads'
import { pick } from '../files/pick'
import { getImageCache } from './cache'

export interface Choice {
  /** Without one, the user picks between camera and album. */
  source?: 'camera' | 'album'
  count?: number
  /** The album offers films, too. */
  films?: boolean
  /** Tells the user why none could be had; else he reads it over the page. */
  failed?: (why: string) => void
  /** Puts each picture where it is safe and answers its path; else the phone gets a copy of each. */
  keep?: (picture: File) => Promise<string>
}

/** The user changed his mind, and needs no message. */
const cancelled = { errMsg: '' }

/** Lets the user take or choose pictures. Answers their local paths: none when he leaves, or when none can be had. */
export const choosePictures = ({ failed = showOnlyText, ...choice }: Choice = {}): Promise<string[]> =>
  choose(choice).catch((error: { errMsg?: string }) => {
    if (error.errMsg === undefined) throw error
    if (error.errMsg) failed(error.errMsg)
    return []
  })

async function choose({ source, count = 1, films, keep }: Choice): Promise<string[]> {
  const way = source ?? (await chooseOne({ camera: '拍照', album: '从相册选择' }))
  if (!way) throw cancelled
  const pictures = (await fromDesk(way)) ?? (await fromBrowser(way, count, films))
  const tooMany = () => pictures.length > count && showOnlyText(`最多还能选${count}张，其余的没有添加`, 3)
  const chosen = pictures.slice(0, count).map((picture) => new File([picture], nameOf(picture), picture))
  if (keep) {
    tooMany()
    return Promise.all(chosen.map(keep))
  }
  const paths: string[] = []
  // Many large ones take seconds, and a page that was left meanwhile couldn't take them any more.
  await during('处理中', async () => {
    for (const file of chosen) paths.push(await files.keep(file, file.name, 'pictures'))
  })
  if (paths.some(isHeld)) showOnlyText(noRoom, 4)
  else tooMany()
  return paths
}

/** Whether the phone's settings let the app read the album. */
export const mayReadAlbum = (): boolean => !desk.albumRefused

async function fromDesk(way: 'camera' | 'album'): Promise<Blob[] | undefined> {
  if (way === 'album' && !mayReadAlbum()) throw { errMsg: '需要相册权限才能选择，请在设置中开启' }
  if (way === 'album') return desk.album
  return desk.camera && desk.camera !== 'browser' ? [desk.camera] : undefined
}

async function fromBrowser(way: 'camera' | 'album', count: number, films = false): Promise<File[]> {
  const kinds = films ? ['image/', 'video/'] : ['image/']
  const chosen = await pick({
    accept: kinds.map((kind) => `${kind}*`).join(),
    multiple: way === 'album' && count > 1,
    ...(way === 'camera' && { capture: 'environment' }),
  })
  if (!chosen.length) throw cancelled
  const pictures = chosen.filter(({ type }) => kinds.some((kind) => type.startsWith(kind)))
  if (!pictures.length) throw { errMsg: '请选择图片' }
  return pictures
}

/** Files have names; what the desk holds before the camera gets one as a phone gives it. */
const nameOf = (picture: Blob) =>
  picture instanceof File
    ? picture.name
    : `IMG_${date(now(), 'yyyyMMdd_hhmmss')}.${picture.type === 'image/png' ? 'png' : 'jpg'}`

const smallEnough = 307_200

/**
 * Makes a large picture small enough to send on a weak signal. The original stays as it is; where nothing needs
 * to be done, or can't be, its own path comes back.
 */
export async function compressImg(path: string): Promise<string> {
  try {
    const picture = await files.read(path)
    if (picture.size <= smallEnough) return path
    const { shrink } = await import('./shrink')
    const [, folder, stem, end = ''] = /^phone:\/(.*)\/(.+?)(\.\w+)?$/.exec(path)!
    const png = /^\.png$/i.test(end)
    const small = await shrink({ picture, scale: 0.4, quality: 0.1, type: png ? 'image/png' : 'image/jpeg' })
    return await files.save(small, `${stem}2222${/^\.(png|jpe?g)$/i.test(end) ? end : '.jpg'}`, folder)
  } catch (error) {
    console.warn(`"${path}" is sent as it is`, error)
    return path
  }
}

/** The same picture in fewer bytes, as a file of its own; its own path where that saves nothing or can't be done. */
export async function compress(path: string): Promise<string> {
  const small = await inFewerBytes(path)
  return small ? files.save(small, small.name, 'pictures') : path
}

/** The same for what goes out at once: it needs no room on the disk. */
export async function compressToSend(path: string): Promise<string> {
  const small = await inFewerBytes(path)
  return small ? files.hold(small, small.name) : path
}

async function inFewerBytes(path: string): Promise<File | undefined> {
  const picture = await files.read(path)
  const small = await import('./shrink')
    .then(({ shrink }) => shrink({ picture, quality: 0.7, type: 'image/jpeg' }))
    .catch(() => picture)
  const name = path
    .split('/')
    .pop()!
    .replace(/\.\w+$/, '')
  return small.size < picture.size ? new File([small], `${name}.jpg`, { type: small.type }) : undefined
}

/** A small version for lists, as a file of its own. The picture stays as it is. */
export async function makeThumbnail(path: string, folder: string): Promise<string> {
  const [picture, { shrink }] = await Promise.all([files.read(path), import('./shrink')])
  const small = await shrink({ picture, width: 320, quality: 0.7, type: 'image/jpeg' })
  return files.save(small, path.split('/').pop()!, folder)
}

/** Only the sheet of an iPhone itself puts something into its album. */
const asksForEach = () => !atDesk && desk.system === 'ios'

/** A browser's album is its downloads. */
async function saveToAlbum(path: string): Promise<void> {
  if (!mayReadAlbum()) throw { errMsg: '没有相册权限' }
  const name = path.split('/').pop()!
  if (asksForEach()) {
    const picture = await files.read(path)
    const shared = { files: [new File([picture], name, { type: picture.type || 'image/jpeg' })] }
    if (navigator.canShare?.(shared)) return navigator.share(shared)
  }
  await saveToDownloads(path, name)
}

/**
 * The same for a user who asked for it. Answers whether the picture lies there now; he has read why not, and was led
 * to the phone's settings.
 */
export async function keepInAlbum(path: string): Promise<boolean> {
  try {
    await saveToAlbum(path)
    return true
  } catch (error) {
    hideLoading()
    // He closed the phone's own sheet.
    if ((error as Error).name === 'AbortError') return false
    console.error('相册保存失败：', error)
    const content = '请前往手机设置开启相册权限后重试'
    void confirmBox({ title: '保存失败', content, confirmText: '去设置' }).then(
      ({ confirm }) => confirm && openSettings(),
    )
    return false
  }
}

/**
 * What was just photographed lies in the album too, unless the phone would ask its user about each picture. Answers
 * whether it does.
 */
export async function alsoToAlbum(path: string): Promise<boolean> {
  if (asksForEach()) return false
  await saveToAlbum(path)
  return true
}

/** Shows pictures, local or on a server, over the whole screen; two fingers enlarge them. `counted`: says the how manieth. */
export async function viewPictures(
  addresses: string[],
  index = 0,
  options: { loop?: boolean; counted?: boolean } = {},
): Promise<void> {
  // One that is gone mustn't keep the others from showing.
  const images = addresses.map((address) =>
    isLocal(address) ? files.url(address).catch(() => address) : getImageCache(address),
  )
  const viewer = await import('./viewer').catch(() => undefined)
  if (!viewer) return showOnlyText('图片无法打开，请确认网络连接')
  viewer.view(await Promise.all(images), index, options.loop ?? true, options.counted ?? true)
}

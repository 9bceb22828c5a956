import { date } from '@/lib/date'
import { now } from '@/lib/time'
import { atDesk, desk } from '../desk'
import { openSettings } from '../device'
import { chooseOne, confirmBox, withLoading, hideLoading, showOnlyText } from '../feedback'
import { files, isHeld, noRoom } from '../files'
import { saveToDownloads } from '../files/downloads'
import { pick } from '../files/pick'
import { opens } from './opens'
import { fullScreen } from './own'

export interface Choice {
  /** Camera or album; without it, the user chooses between them. */
  source?: 'camera' | 'album'
  count?: number
  /** Offers films of the album, too. */
  films?: boolean
  /** Called with the reason why no picture could be had; by default the user reads it as a toast. */
  failed?: (why: string) => void
  /** Stores each picture and answers its path; by default it is copied into the phone's files. */
  keep?: (picture: File) => Promise<string>
}

/** The user cancelled, which needs no message. */
const cancelled = { errMsg: '' }

/**
 * Lets the user take or choose pictures. Answers their local paths; an empty list when he cancels, or when none can
 * be had.
 */
export const choosePictures = ({ failed = showOnlyText, ...choice }: Choice = {}): Promise<string[]> =>
  choose(choice).catch((error: { errMsg?: string }) => {
    if (error.errMsg === undefined) throw error
    if (error.errMsg) failed(error.errMsg)
    return []
  })

async function choose({ source, count = 1, films, keep }: Choice): Promise<string[]> {
  const way = source ?? (await chooseOne({ camera: '拍照', album: '从相册选择' }))
  if (!way) throw cancelled
  const pictures = await onlyReadable((await fromDesk(way)) ?? (await fromBrowser(way, count, films)))
  const tooMany = () => pictures.length > count && showOnlyText(`最多还能选${count}张，其余的没有添加`, 3)
  const chosen = pictures.slice(0, count)
  if (keep) {
    tooMany()
    return Promise.all(chosen.map(keep))
  }
  const paths: string[] = []
  // Copying many large pictures takes seconds; the page is blocked meanwhile, since it couldn't take them after it
  // was left.
  await withLoading('处理中', async () => {
    for (const file of chosen) paths.push(await files.keep(file, file.name, 'pictures'))
  })
  if (paths.some(isHeld)) showOnlyText(noRoom, 4)
  else tooMany()
  return paths
}

/** Whether the phone's settings allow the app to read the album. */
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
  // Not every phone knows that HEIC is a kind of picture.
  const pictures = chosen.filter(
    ({ name, type }) => isHeic(name) || kinds.some((kind) => type.startsWith(kind)),
  )
  if (!pictures.length) throw { errMsg: '请选择图片' }
  return pictures
}

const isHeic = (name: string) => /\.hei[cf]$/i.test(name)

/** Leaves out pictures that this phone can't open, since nobody else could read them either, and says so. */
async function onlyReadable(chosen: Blob[]): Promise<File[]> {
  const readable: File[] = []
  const others: string[] = []
  // One after the other, since the browser reads each into memory.
  for (const picture of chosen) {
    const name = nameOf(picture)
    if (picture.type.startsWith('video/') || (await opens(picture)))
      readable.push(new File([picture], name, picture))
    else others.push(name)
  }
  const [first, ...more] = others
  if (!first) return readable
  const what = more.length ? `${first}等${others.length}张照片` : first
  const way = others.some(isHeic) ? '请截图后再选，或在相机设置里关闭“高效图片格式”' : '请重新选择'
  showOnlyText(`${what}打不开，${way}`, 5)
  if (!readable.length) throw cancelled
  return readable
}

/** A picture's file name; one that the desk plays for the camera gets a name as a phone gives it. */
const nameOf = (picture: Blob) =>
  picture instanceof File
    ? picture.name
    : `IMG_${date(now(), 'yyyyMMdd_hhmmss')}.${picture.type === 'image/png' ? 'png' : 'jpg'}`

const smallEnough = 307_200

/**
 * Scales a large picture down, so that it can be sent on a weak signal. The original stays as it is. Answers the new
 * file's path, or its own where nothing needs to be done or it fails.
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

/** Compresses a picture into a new file. Answers its own path where that saves nothing or fails. */
export async function compress(path: string): Promise<string> {
  const small = await inFewerBytes(path)
  return small ? files.save(small, small.name, 'pictures') : path
}

/** Compresses a picture in memory, for an upload that starts at once: it needs no space on the disk. */
export async function compressToSend(path: string): Promise<string> {
  const small = await inFewerBytes(path)
  return small ? files.hold(small, small.name) : path
}

async function inFewerBytes(path: string): Promise<File | undefined> {
  const picture = await files.read(path)
  const small = await import('./shrink')
    .then(({ shrink }) => shrink({ picture, quality: 0.7, type: 'image/jpeg' }))
    .catch(() => undefined)
  // An iPhone can open HEIC, but the computers in the office can't.
  if (!small || (small.size >= picture.size && !isHeic(path))) return
  const name = path
    .split('/')
    .pop()!
    .replace(/\.\w+$/, '')
  return new File([small], `${name}.jpg`, { type: small.type })
}

/** Makes a thumbnail for lists, as a new file. */
export async function makeThumbnail(path: string, folder: string): Promise<string> {
  const [picture, { shrink }] = await Promise.all([files.read(path), import('./shrink')])
  const small = await shrink({ picture, width: 320, quality: 0.7, type: 'image/jpeg' })
  return files.save(small, path.split('/').pop()!, folder)
}

/** An iPhone saves into its album only through the share sheet, where its user has to confirm each picture. */
const asksForEach = () => !atDesk && desk.system === 'ios'

/** Saves a picture into the album; a browser puts it into the downloads. */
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
 * Saves a picture into the album because the user asked for it. Answers whether it is there now; if it isn't, he has
 * read why, and how to change the phone's settings.
 */
export async function keepInAlbum(path: string): Promise<boolean> {
  try {
    await saveToAlbum(path)
    return true
  } catch (error) {
    hideLoading()
    // He closed the share sheet.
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
 * Saves a copy of a photo just taken into the album, unless the phone would ask its user about each one. Answers
 * whether it did.
 */
export async function alsoToAlbum(path: string): Promise<boolean> {
  if (asksForEach()) return false
  await saveToAlbum(path)
  return true
}

/**
 * Shows pictures, local or on a server, in full screen with pinch to zoom. `counted` shows which of them this is, as
 * "2/5".
 */
export async function previewImgView(
  addresses: string[],
  index = 0,
  options: { loop?: boolean; counted?: boolean } = {},
): Promise<void> {
  const images = addresses.map(fullScreen)
  const viewer = await import('./viewer').catch(() => undefined)
  if (!viewer) return showOnlyText('图片无法打开，请确认网络连接')
  viewer.view(await Promise.all(images), index, options.loop ?? true, options.counted ?? true)
}

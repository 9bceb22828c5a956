import { phoneName } from '../phone'

export interface FileInfo {
  path: string
  name: string
  size: number
  /** When it was written, in milliseconds. */
  time: number
}

const mark = 'phone:/'
const missing = { errMsg: '文件不存在或已被删除', gone: true }

/** Whether a path names a file on this phone, rather than a URL. */
export const isLocal = (path: string): boolean => path.startsWith(mark)

const folders = new Map<string, Promise<FileSystemDirectoryHandle>>()

/** Opens a folder. The handle is cached, since each step on the way there takes time. */
function folderAt(folder: string): Promise<FileSystemDirectoryHandle> {
  const known = folders.get(folder) ?? findFolder(folder)
  folders.set(folder, known)
  known.catch(() => folders.delete(folder))
  return known
}

const wayTo = async (folder: string) => [`phone ${await phoneName}`, ...folder.split('/').filter(Boolean)]

/** The folders on the way to a file, and its name, as `openWriter` needs them. */
export const placeOf = (path: string): Promise<string[]> => wayTo(path.slice(mark.length))

async function findFolder(folder: string): Promise<FileSystemDirectoryHandle> {
  let place = await navigator.storage.getDirectory()
  for (const part of await wayTo(folder)) place = await place.getDirectoryHandle(part, { create: true })
  return place
}

/** Splits a path: `phone:/pictures/a.jpg` → `['pictures', 'a.jpg']` */
function parts(path: string): [folder: string, name: string] {
  const cut = path.lastIndexOf('/')
  return [path.slice(mark.length, cut), path.slice(cut + 1)]
}

/** Files kept in memory because the disk is full. */
const held = new Map<string, File>()
const memory = 'memory'

/** Whether a file is in memory only, and so is lost when the app ends. */
export const isHeld = (path: string): boolean => path.startsWith(`${mark}${memory}/`)
export const noRoom = '手机存储空间不足，上传完成前请不要退出应用'
let holding = 0

async function open(path: string): Promise<File> {
  const inMemory = held.get(path)
  if (inMemory) return inMemory
  const [folder, name] = parts(path)
  try {
    return await (await (await folderAt(folder)).getFileHandle(name)).getFile()
  } catch (error) {
    // The browser may have replaced the folder: the next access opens it anew.
    folders.delete(folder)
    throw (error as Error).name === 'NotFoundError' ? missing : { errMsg: '文件暂时无法读取，请稍后重试' }
  }
}

/** Replaces the characters that a file name can't contain. */
function usable(name: string): string {
  const clean = [...name].map((sign) => (sign < ' ' || '/\\'.includes(sign) ? '_' : sign)).join('')
  return /^\.*$/.test(clean) ? `file${clean}` : clean
}

let naming: Promise<unknown> = Promise.resolve()

/**
 * Creates an empty file under this name or, where it is taken, "name(1)" and so on. Calls are queued, so that two
 * don't take one name.
 */
function create(folder: string, name: string): Promise<FileSystemFileHandle> {
  const [, stem = name, end = ''] = /^(.+?)(\.[^.]*)?$/.exec(usable(name)) ?? []
  const made = naming.then(async () => {
    const place = await folderAt(folder)
    for (let count = 0; ; count++) {
      const free = count ? `${stem}(${count})${end}` : stem + end
      const taken = await place.getFileHandle(free).then(
        () => true,
        (error) => {
          if (error.name === 'NotFoundError') return false
          // This name is a folder's, so the next one is tried. For any other error another name doesn't help.
          if (error.name === 'TypeMismatchError') return true
          throw error
        },
      )
      if (!taken) return place.getFileHandle(free, { create: true })
    }
  })
  // The browser may have deleted the folder: the next access opens it anew.
  naming = made.catch(() => folders.delete(folder))
  return made
}

async function write(
  file: FileSystemFileHandle,
  path: string,
  content: Blob | ReadableStream<Uint8Array>,
): Promise<void> {
  if (!('createWritable' in file)) {
    const { writeBeside } = await import('./writer')
    return writeBeside(await placeOf(path), content)
  }
  const writer = await file.createWritable()
  if (!(content instanceof Blob)) return content.pipeTo(writer as WritableStream)
  try {
    await writer.write(content)
    await writer.close()
  } catch (error) {
    await writer.abort().catch(() => {})
    throw error
  }
}

/** Object URLs of files, the least recently used first. */
const urls = new Map<string, Promise<string>>()
const mostUrls = 500

/** Revokes a file's URL, but only once all images that the page shows by it have loaded. */
async function release(path: string): Promise<void> {
  const known = urls.get(path)
  urls.delete(path)
  const url = await known?.catch(() => {})
  if (!url) return
  // What has just got the URL is on the page by then.
  await new Promise((resolve) => setTimeout(resolve))
  for (const image of Array.from(document.images))
    if (image.src === url && !image.complete) {
      image.loading = 'eager'
      await image.decode().catch(() => {})
    }
  URL.revokeObjectURL(url)
}

/**
 * The phone's own files, stored in the browser's private file system (OPFS). When a promise settles, the file is on
 * disk.
 */
export const files = {
  /** The path that a file of this name will get if the name is free. */
  pathOf: (name: string, folder = 'files'): string => `${mark}${folder}/${usable(name)}`,

  /** Saves a new file and answers its path. It never overwrites another. */
  async save(content: Blob | ReadableStream<Uint8Array>, name: string, folder = 'files'): Promise<string> {
    let path = ''
    try {
      const file = await create(folder, name)
      path = `${mark}${folder}/${file.name}`
      await write(file, path, content)
      return path
    } catch (error) {
      await files.remove(path)
      console.warn(`"${name}" could not be saved`, error)
      const full = (error as Error).name === 'QuotaExceededError'
      throw 'errMsg' in (error as object) ? error : { errMsg: full ? '手机存储空间不足' : '文件保存失败' }
    }
  },

  /** Keeps a file in memory, for what the disk refused. It has a path like any other. */
  hold(content: Blob, name: string): string {
    const path = files.pathOf(name, `${memory}/${++holding}`)
    held.set(path, new File([content], name, { type: content.type }))
    return path
  },

  /** Saves what can't be had again or has to go out now: on disk or, where that is full, in memory. */
  keep: (content: Blob, name: string, folder?: string): Promise<string> =>
    files.save(content, name, folder).catch(() => files.hold(content, name)),

  read: (path: string): Promise<Blob> => open(path),

  /** Answers a URL for `<img>` and its like. A URL of a server stays as it is. */
  url(path: string): Promise<string> {
    if (!isLocal(path)) return Promise.resolve(path)
    const known = urls.get(path) ?? open(path).then(URL.createObjectURL)
    known.catch(() => urls.delete(path))
    urls.delete(path)
    urls.set(path, known)
    if (urls.size > mostUrls) void release(urls.keys().next().value!)
    return known
  },

  async info(path: string): Promise<FileInfo> {
    const { name, size, lastModified } = await open(path)
    return { path, name, size, time: lastModified }
  },

  async list(folder = 'files'): Promise<FileInfo[]> {
    const found: Promise<FileInfo | undefined>[] = []
    for await (const one of (await folderAt(folder)).values())
      // The browser lists a second, temporary name for a file that is being written; it may be gone by now.
      if (one.kind === 'file') found.push(files.info(`${mark}${folder}/${one.name}`).catch(() => undefined))
    return (await Promise.all(found)).filter((one) => one !== undefined)
  },

  copy: async (path: string, name: string, folder: string): Promise<string> =>
    files.save(await open(path), name, folder),

  async remove(path: string): Promise<void> {
    if (!isLocal(path)) return
    await release(path)
    if (held.delete(path)) return
    const [folder, name] = parts(path)
    await (await folderAt(folder)).removeEntry(name).catch(() => {})
  },
}

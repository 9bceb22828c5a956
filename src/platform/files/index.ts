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

/** Whether an address names a file of this phone, rather than one on a server. */
export const isLocal = (path: string): boolean => path.startsWith(mark)

const folders = new Map<string, Promise<FileSystemDirectoryHandle>>()

/** Asked for once: every step on the way there takes its time. */
function folderAt(folder: string): Promise<FileSystemDirectoryHandle> {
  const known = folders.get(folder) ?? findFolder(folder)
  folders.set(folder, known)
  known.catch(() => folders.delete(folder))
  return known
}

const wayTo = async (folder: string) => [`phone ${await phoneName}`, ...folder.split('/').filter(Boolean)]

async function findFolder(folder: string): Promise<FileSystemDirectoryHandle> {
  let place = await navigator.storage.getDirectory()
  for (const part of await wayTo(folder)) place = await place.getDirectoryHandle(part, { create: true })
  return place
}

/** `phone:/pictures/a.jpg` → `['pictures', 'a.jpg']` */
function parts(path: string): [folder: string, name: string] {
  const cut = path.lastIndexOf('/')
  return [path.slice(mark.length, cut), path.slice(cut + 1)]
}

/** Files that the disk has no room for. */
const held = new Map<string, File>()
const memory = 'memory'

/** Whether the phone loses a file with the end of the app. */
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
    // The browser may have put the folder elsewhere: the next look asks for it anew.
    folders.delete(folder)
    throw (error as Error).name === 'NotFoundError' ? missing : { errMsg: '文件暂时无法读取，请稍后重试' }
  }
}

/** A file's own name, as far as a file can have it. */
function usable(name: string): string {
  const clean = [...name].map((sign) => (sign < ' ' || '/\\'.includes(sign) ? '_' : sign)).join('')
  return /^\.*$/.test(clean) ? `file${clean}` : clean
}

let naming: Promise<unknown> = Promise.resolve()

/** An empty file under this name or, where it is taken, "name(1)" and so on. One after the other, so that two don't take one name. */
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
          // A folder has the name. Anything else won't get better by another name.
          if (error.name === 'TypeMismatchError') return true
          throw error
        },
      )
      if (!taken) return place.getFileHandle(free, { create: true })
    }
  })
  // The browser may have cleared the folder away: the next file looks for it anew.
  naming = made.catch(() => folders.delete(folder))
  return made
}

async function write(
  file: FileSystemFileHandle,
  folder: string,
  content: Blob | ReadableStream<Uint8Array>,
): Promise<void> {
  if (!('createWritable' in file)) {
    const { writeBeside } = await import('./writer')
    return writeBeside([...(await wayTo(folder)), (file as FileSystemFileHandle).name], content)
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

/** Addresses that the browser keeps for files, the longest unused first. */
const urls = new Map<string, Promise<string>>()
const mostUrls = 500

function release(path: string): void {
  void urls.get(path)?.then(URL.revokeObjectURL, () => {})
  urls.delete(path)
}

/** Files that stay on the phone under their own names. When a promise settles, it is on disk. */
export const files = {
  /** Where a file of this name will lie if no other has the name yet. */
  pathOf: (name: string, folder = 'files'): string => `${mark}${folder}/${usable(name)}`,

  /** Answers the path of the new file. It never takes the place of another. */
  async save(content: Blob | ReadableStream<Uint8Array>, name: string, folder = 'files'): Promise<string> {
    let file: FileSystemFileHandle | undefined
    try {
      file = await create(folder, name)
      await write(file, folder, content)
      return `${mark}${folder}/${file.name}`
    } catch (error) {
      if (file) await files.remove(`${mark}${folder}/${file.name}`)
      console.warn(`"${name}" could not be saved`, error)
      const full = (error as Error).name === 'QuotaExceededError'
      throw 'errMsg' in (error as object) ? error : { errMsg: full ? '手机存储空间不足' : '文件保存失败' }
    }
  },

  /** A file like any other, but in memory only: for what the disk refused, until it has room again. */
  hold(content: Blob, name: string): string {
    const path = files.pathOf(name, `${memory}/${++holding}`)
    held.set(path, new File([content], name, { type: content.type }))
    return path
  },

  /** Saves what can't be had again or has to go out now: where the disk has no room for it, in memory. */
  keep: (content: Blob, name: string, folder?: string): Promise<string> =>
    files.save(content, name, folder).catch(() => files.hold(content, name)),

  read: (path: string): Promise<Blob> => open(path),

  /** An address for `<img>` and its like; one on a server stays as it is. */
  url(path: string): Promise<string> {
    if (!isLocal(path)) return Promise.resolve(path)
    const known = urls.get(path) ?? open(path).then(URL.createObjectURL)
    known.catch(() => urls.delete(path))
    urls.delete(path)
    urls.set(path, known)
    if (urls.size > mostUrls) release(urls.keys().next().value!)
    return known
  },

  async info(path: string): Promise<FileInfo> {
    const { name, size, lastModified } = await open(path)
    return { path, name, size, time: lastModified }
  },

  async list(folder = 'files'): Promise<FileInfo[]> {
    const found: Promise<FileInfo | undefined>[] = []
    for await (const one of (await folderAt(folder)).values())
      // One that is being written has a second name, which may be gone by now.
      if (one.kind === 'file') found.push(files.info(`${mark}${folder}/${one.name}`).catch(() => undefined))
    return (await Promise.all(found)).filter((one) => one !== undefined)
  },

  async copy(path: string, name?: string, folder?: string): Promise<string> {
    const [ownFolder, ownName] = parts(path)
    return files.save(await open(path), name ?? ownName, folder ?? ownFolder)
  },

  async remove(path: string): Promise<void> {
    if (!isLocal(path)) return
    release(path)
    if (held.delete(path)) return
    const [folder, name] = parts(path)
    await (await folderAt(folder)).removeEntry(name).catch(() => {})
  },
}

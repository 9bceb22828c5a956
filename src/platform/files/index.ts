import { phoneName } from '../phone'

export interface FileInfo {
  path: string
  name: string
  size: number
  /** When it was written, in milliseconds. */
  time: number
}

const mark = 'phone:/'

/** Whether an address names a file of this phone, rather than one on a server. */
export const isLocal = (path: string): boolean => path.startsWith(mark)

async function folderOf(folder: string): Promise<FileSystemDirectoryHandle> {
  let place = await navigator.storage.getDirectory()
  for (const part of [`phone ${await phoneName}`, ...folder.split('/').filter(Boolean)])
    place = await place.getDirectoryHandle(part, { create: true })
  return place
}

async function open(path: string): Promise<File> {
  const parts = path.slice(mark.length).split('/')
  const name = parts.pop()!
  try {
    return await (await (await folderOf(parts.join('/'))).getFileHandle(name)).getFile()
  } catch {
    throw { errMsg: '文件不存在' }
  }
}

const urls = new Map<string, string>()

/** Files that stay on the phone under their own names. A promise that settles means: it is on disk. */
export const files = {
  async save(content: Blob, name: string, folder = 'files'): Promise<string> {
    const place = await folderOf(folder)
    const taken = new Set<string>()
    for await (const one of place.keys()) taken.add(one)
    const [, stem = name, end = ''] = /^(.+?)(\.[^.]*)?$/.exec(name.replaceAll('/', '_')) ?? []
    let free = stem + end
    for (let count = 1; taken.has(free); count++) free = `${stem}(${count})${end}`
    const writer = await (await place.getFileHandle(free, { create: true })).createWritable()
    await writer.write(content)
    await writer.close()
    return `${mark}${folder}/${free}`
  },
  read: (path: string): Promise<Blob> => open(path),
  /** An address for `<img>` and its like. */
  async url(path: string): Promise<string> {
    if (!isLocal(path)) return path
    const known = urls.get(path) ?? URL.createObjectURL(await open(path))
    urls.set(path, known)
    return known
  },
  async info(path: string): Promise<FileInfo> {
    const { name, size, lastModified } = await open(path)
    return { path, name, size, time: lastModified }
  },
  async list(folder = 'files'): Promise<FileInfo[]> {
    const found: FileInfo[] = []
    for await (const one of (await folderOf(folder)).values())
      if (one.kind === 'file') found.push(await files.info(`${mark}${folder}/${one.name}`))
    return found
  },
  async copy(path: string, name?: string, folder?: string): Promise<string> {
    const parts = path.slice(mark.length).split('/')
    const own = parts.pop()!
    return files.save(await open(path), name ?? own, folder ?? parts.join('/'))
  },
  async remove(path: string): Promise<void> {
    const parts = path.slice(mark.length).split('/')
    const name = parts.pop()!
    await (await folderOf(parts.join('/'))).removeEntry(name).catch(() => {})
    URL.revokeObjectURL(urls.get(path) ?? '')
    urls.delete(path)
  },
}

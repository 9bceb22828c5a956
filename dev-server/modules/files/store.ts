import { mkdirSync, mkdtempSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { getMimeType } from 'hono/utils/mime'
import { now } from '../../clock'
import { seed } from '../../scenarios'
import { collection, dataDir, newCode, remembered } from '../../store'
import type { Recipe } from './made'

/** An uploaded file. Its content is on disk under its code, and never changes. */
export interface StoredFile {
  attachCode: string
  name: string
  type: string
  size: number
  owner: string
  time: number
  /** Protected files need a login: faces, identity cards, signatures and vouchers. */
  guarded: boolean
  /** The name of the rule in `keepers` that decides who may open the file. */
  keeper?: string
  /** For a cover: the code of its video. */
  video?: string
  /** For a film: the picture that its phone has made. */
  picture?: string
  /** For a seeded file: how to create its content. */
  recipe?: Recipe
}

export const storedFiles = collection<StoredFile>('files', 'attachCode')

const folder = () =>
  remembered('files', () => {
    const path = dataDir() ? join(dataDir()!, 'files') : mkdtempSync(join(tmpdir(), 'weitu-files-'))
    mkdirSync(join(path, 'small'), { recursive: true, mode: 0o700 })
    return path
  })

export const pathOfFile = (code: string) => join(folder(), code)
export const pathOfThumbnail = (code: string, size: string) => join(folder(), 'small', `${code}-${size}`)
export const readFile = (code: string) => readFileSync(pathOfFile(code))

/** The rules about who may open protected files, by name. */
export const keepers = new Map<string, (file: StoredFile, userId: string) => boolean>()
/** The rules whose files a phone may cache. */
export const lasting = new Set<string>()
export const mayOpen = (file: StoredFile, userId: string) =>
  !file.keeper || !!keepers.get(file.keeper)?.(file, userId)

interface NewFile {
  name: string
  bytes: Uint8Array
  type?: string
  owner?: string
  guarded?: boolean
  keeper?: string
  video?: string
  /** The codes of video covers start with this text. */
  prefix?: 'video_cover_'
}

/** Stores a file. Its record is written only after the whole content is on disk. */
export function storeFile({
  name,
  bytes,
  type,
  owner = '',
  guarded = false,
  keeper,
  video,
  prefix,
}: NewFile): StoredFile {
  const attachCode = (prefix ?? '') + newCode()
  const path = pathOfFile(attachCode)
  writeFileSync(path + '.part', bytes, { mode: 0o600 })
  renameSync(path + '.part', path)
  return storedFiles.add({
    attachCode,
    name,
    type: typeOf(name, type),
    size: bytes.byteLength,
    owner,
    time: now(),
    guarded: guarded || !!keeper,
    ...(keeper && { keeper }),
    ...(video && { video }),
  })
}

export const CODE = /(?:video_cover_)?[0-9a-f]{32}/

/**
 * The type is derived from the extension, since the browser's own type can't be trusted when the file is shown again.
 */
export const typeOf = (name: string, said = '') =>
  getMimeType(name) ?? (/^(image|video)\/[\w.+-]+$/.test(said) ? said : 'application/octet-stream')

function decoded(address: string): string {
  try {
    return decodeURIComponent(address)
  } catch {
    return address
  }
}

/** Finds the file for a URL of any form. */
export function fileAt(address: string): StoredFile | undefined {
  const codes = decoded(address).match(new RegExp(CODE, 'g'))
  return codes ? storedFiles.get(codes.at(-1)) : undefined
}

/** The URL of a file. The code must be at the end, where pages take it from. */
export const downloadAddress = (code: string) => `/api/common/noAuth/download?attachCode=${code}`
export const thumbnailOf = (code: string) => `/api/common/noAuth/thumbnail/${code}`

// Deletes files that remained after a reset without a record.
seed('files', [], () => {
  for (const name of readdirSync(folder()))
    if (CODE.test(name) && !storedFiles.get(name)) rmSync(pathOfFile(name), { force: true })
  rmSync(join(folder(), 'small'), { recursive: true, force: true })
  mkdirSync(join(folder(), 'small'), { mode: 0o700 })
})

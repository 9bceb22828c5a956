import { mkdirSync, mkdtempSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { getMimeType } from 'hono/utils/mime'
import { now } from '../../clock'
import { seed } from '../../scenarios'
import { collection, dataDir, newCode, remembered } from '../../store'
import type { Recipe } from './made'

/** An uploaded file. Its bytes lie on disk under its code and never change. */
export interface StoredFile {
  attachCode: string
  name: string
  type: string
  size: number
  owner: string
  time: number
  /** Faces, identity cards, signatures and vouchers open only to who is logged in. */
  guarded: boolean
  /** Opens only to whom this keeper lets in: see `keepers`. */
  keeper?: string
  /** Covers know their video. */
  video?: string
  /** Of a film: a picture that its phone made. */
  picture?: string
  /** A seeded file is made when it is first opened. */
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

/** Who may open files of a kind, by the kind's name. */
export const keepers = new Map<string, (file: StoredFile, userId: string) => boolean>()
/** Kinds of which a phone keeps what it has seen. */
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
  /** Covers of videos are known by what stands before their code. */
  prefix?: 'video_cover_'
}

/** Keeps a file; its record is written only once all its bytes are on disk. */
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

/** The name decides: what a browser says of a file's kind isn't to be trusted when it is shown again. */
export const typeOf = (name: string, said = '') =>
  getMimeType(name) ?? (/^(image|video)\/[\w.+-]+$/.test(said) ? said : 'application/octet-stream')

function decoded(address: string): string {
  try {
    return decodeURIComponent(address)
  } catch {
    return address
  }
}

/** The file that an address of any form names. */
export function fileAt(address: string): StoredFile | undefined {
  const codes = decoded(address).match(new RegExp(CODE, 'g'))
  return codes ? storedFiles.get(codes.at(-1)) : undefined
}

/** Where a file is had. The code stands last, since pages take it from there. */
export const downloadAddress = (code: string) => `/api/common/noAuth/download?attachCode=${code}`
export const thumbnailOf = (code: string) => `/api/common/noAuth/thumbnail/${code}`

// A reset leaves files behind that no record names.
seed('files', [], () => {
  for (const name of readdirSync(folder()))
    if (CODE.test(name) && !storedFiles.get(name)) rmSync(pathOfFile(name), { force: true })
  rmSync(join(folder(), 'small'), { recursive: true, force: true })
  mkdirSync(join(folder(), 'small'), { mode: 0o700 })
})

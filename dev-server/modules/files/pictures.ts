import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import sharp, { type Sharp } from 'sharp'
import { pathOfFile, pathOfThumbnail, type StoredFile } from './store'
import { escaped } from '../../html'

// Limits the threads for one picture, since often many small ones are made at once.
sharp.concurrency(2)

export interface Size {
  width: number
  height: number
  /** Keeps the whole picture instead of cropping it. */
  whole: boolean
}

/** The size in a thumbnail's URL; 0 means the original size. */
export function sizeOf(query: URLSearchParams): Size {
  const side = (name: string) => Math.min(Math.max(Math.round(Number(query.get(name)) || 0), 0), 2000)
  const [width, height] = [side('w'), side('h')]
  if (!width && !height && !query.has('mode')) return { width: 400, height: 400, whole: true }
  return { width, height, whole: query.get('mode') === '3' || !width || !height }
}

/** Creates a thumbnail and stores it. Files that aren't pictures get a tile with their name. */
export async function thumbnail(file: StoredFile, size: Size): Promise<{ bytes: Uint8Array; type: string }> {
  const path = pathOfThumbnail(file.attachCode, `${size.width}x${size.height}${size.whole ? '' : 'c'}.webp`)
  const type = 'image/webp'
  if (existsSync(path)) return { bytes: readFileSync(path), type }
  const small = (picture: Sharp) =>
    picture
      .resize({
        width: size.width || undefined,
        height: size.height || undefined,
        fit: size.whole ? 'inside' : 'cover',
        withoutEnlargement: true,
      })
      .webp({ quality: 80, effort: 2 })
      .toBuffer()
  const ending = file.name.split('.').at(-1)!.toUpperCase().slice(0, 5)
  const named = () => small(sharp(Buffer.from(tile(ending, file.name))))
  // Reads the bytes instead of passing the path: an SVG could otherwise include files from the same folder.
  const picture = async () => sharp(await readFile(pathOfFile(file.attachCode)), { failOn: 'none' }).rotate()
  // The extension may be wrong, and some phones' formats can't be decoded here. Then the tile with the name is used.
  const bytes = file.type.startsWith('image/') ? await picture().then(small).catch(named) : await named()
  writeFileSync(path + '.part', bytes)
  renameSync(path + '.part', path)
  return { bytes, type }
}

const tile = (
  title: string,
  line: string,
) => `<svg xmlns="http://www.w3.org/2000/svg" width="800" height="600">
  <rect width="800" height="600" fill="#26324a"/>
  <g fill="#fff" text-anchor="middle" font-family="Noto Sans CJK SC, sans-serif">
    <text x="400" y="310" font-size="96" font-weight="700">${escaped(title)}</text>
    <text x="400" y="390" font-size="32" opacity=".7">${escaped(line.slice(0, 40))}</text>
  </g></svg>`

/**
 * A frame of a video. Videos can't be decoded here, so it is the picture that the phone has uploaded with it, or a
 * drawing with the video's name.
 */
export async function frame(video: StoredFile, second: number): Promise<Buffer> {
  const made = video.picture && sharp(pathOfFile(video.picture)).png().toBuffer()
  const drawn = () =>
    sharp(Buffer.from(tile(`${second} s`, video.name)))
      .png()
      .toBuffer()
  return made ? made.catch(drawn) : drawn()
}

/**
 * The photo with frames as a helmet detection draws them: green if helmets are worn, else red. They are where the two
 * engineers before a desk's camera have their heads, in units of its scene, which is 1500 by 900.
 */
export async function withHelmets(photo: Uint8Array, worn: boolean): Promise<Buffer> {
  const picture = sharp(photo, { failOn: 'none' }).rotate()
  const { data, info } = await picture.jpeg({ quality: 82 }).toBuffer({ resolveWithObject: true })
  const { width, height } = info
  const line = Math.max(2, Math.round(width / 200))
  const colour = worn ? '#19c37d' : '#ff4d4f'
  const scale = Math.max(width / 1500, height / 900)
  const marks = [
    [600, 465],
    [900, 495],
  ].map(
    ([x, y]) =>
      `<rect x="${width / 2 + (x! - 750 - 150) * scale}" y="${height / 2 + (y! - 450 - 150) * scale}"
        width="${300 * scale}" height="${300 * scale}" fill="none" stroke="${colour}" stroke-width="${line}"/>`,
  )
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${marks.join('')}</svg>`
  return sharp(data)
    .composite([{ input: Buffer.from(drawing) }])
    .jpeg({ quality: 82 })
    .toBuffer()
}

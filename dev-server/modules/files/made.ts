import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { basename, join, resolve } from 'node:path'
import { now } from '../../clock'
import { collection, newCode } from '../../store'
import { draw, sheet, type Drawing, type Sheet } from './drawings'
import { pathOfFile, readFile, storedFiles, storeFile, typeOf, type StoredFile } from './store'

/** How a seeded file is created when it is first opened. So hundreds of them cost nothing while seeding. */
export type Recipe =
  | { picture: Drawing }
  /** A drawing by another module. */
  | { svg: string }
  /** `keywords`: data for programs that read the file. */
  | { pdf: Sheet[]; keywords?: string[] }
  /** "|" separates the cells of a table's row. */
  | { word: Sheet[] }
  | { excel: (string | number)[][] }
  | { slides: Sheet[] }
  /** A flow chart, or a floor plan. */
  | { diagram: string[] }
  | { plan: string[] }
  | { text: string }
  /** The codes of the files in an archive. */
  | { zip: string[] }

export function madeFile(name: string, recipe: Recipe, more: Partial<StoredFile> = {}): StoredFile {
  const file = {
    attachCode: newCode(),
    name,
    type: typeOf(name),
    size: 0,
    owner: '',
    time: now(),
    guarded: false,
  }
  return storedFiles.add({ ...file, ...more, recipe })
}

const known = collection<{ id: string; attachCode: string }>('onceMade')

/** The code of a file that several records share. It is created only once. */
export const madeOnce = (name: string, recipe: Recipe): string =>
  (known.get(name) ?? known.add({ id: name, attachCode: madeFile(name, recipe).attachCode })).attachCode

/** The same for a file among the assets. */
export function storedOnce(path: string): string {
  const name = basename(path)
  const keep = () => storeFile({ name, bytes: readFileSync(path) }).attachCode
  return (known.get(name) ?? known.add({ id: name, attachCode: keep() })).attachCode
}

const running = new Map<string, Promise<void>>()

/** Creates the content of a seeded file if it doesn't exist yet. */
export async function ready(file: StoredFile): Promise<void> {
  if (!file.recipe || existsSync(pathOfFile(file.attachCode))) return
  const { attachCode } = file
  const mine = running.get(attachCode) ?? write(file).finally(() => running.delete(attachCode))
  running.set(attachCode, mine)
  await mine
}

async function write(file: StoredFile): Promise<void> {
  const bytes = await drawnBefore(file.recipe!, file.name)
  const path = pathOfFile(file.attachCode)
  writeFileSync(path + '.part', bytes, { mode: 0o600 })
  renameSync(path + '.part', path)
  file.size = bytes.byteLength
}

const cache = resolve(import.meta.dirname, '../../../.cache/drawn')
/**
 * A cache for the drawings. Its folder depends on the code that draws, so that a change of the code starts an empty one
 * and deletes the old.
 */
const drawn = join(
  cache,
  createHash('sha1')
    .update(
      ['drawings', 'signs', 'word', 'office']
        .map((name) => readFileSync(`${import.meta.dirname}/${name}.ts`))
        .join(''),
    )
    .digest('hex')
    .slice(0, 8),
)
if (!existsSync(drawn)) {
  mkdirSync(drawn, { recursive: true })
  for (const old of readdirSync(cache))
    if (!drawn.endsWith(old)) rmSync(join(cache, old), { recursive: true, force: true })
}

/** Takes a file from the cache, since the same seeds are created after each reset and for each test. */
async function drawnBefore(recipe: Recipe, name: string): Promise<Uint8Array> {
  if ('zip' in recipe) return make(recipe, name)
  const key = createHash('sha1').update(JSON.stringify([recipe, name]))
  const path = join(drawn, key.digest('hex'))
  if (existsSync(path)) return readFileSync(path)
  const bytes = await make(recipe, name)
  mkdirSync(drawn, { recursive: true })
  const mine = `${path}.${process.pid}`
  writeFileSync(mine, bytes)
  renameSync(mine, path)
  return bytes
}

/** Loads the libraries only when they are needed, so that the server starts quickly. */
async function make(recipe: Recipe, name: string): Promise<Uint8Array> {
  const { default: sharp } = await import('sharp')
  if ('picture' in recipe || 'svg' in recipe) {
    const picture = sharp(Buffer.from('svg' in recipe ? recipe.svg : draw(recipe.picture)))
    return /\.png$/i.test(name) ? picture.png().toBuffer() : picture.jpeg({ quality: 86 }).toBuffer()
  }
  if ('pdf' in recipe) {
    const { PDFDocument } = await import('pdf-lib')
    const pdf = await PDFDocument.create()
    for (const page of recipe.pdf) {
      const picture = await sharp(Buffer.from(sheet(page)))
        .jpeg({ quality: 82 })
        .toBuffer()
      pdf.addPage([595, 842]).drawImage(await pdf.embedJpg(picture), { width: 595, height: 842 })
    }
    if (recipe.keywords) pdf.setKeywords(recipe.keywords)
    return pdf.save()
  }
  if ('word' in recipe) return (await import('./word')).word(recipe.word)
  if ('excel' in recipe) {
    const { utils, write } = await import('@e965/xlsx')
    const book = utils.book_new(utils.aoa_to_sheet(recipe.excel), 'Sheet1')
    return write(book, { type: 'buffer', compression: true }) as Uint8Array
  }
  if ('text' in recipe) return Buffer.from(recipe.text)
  if ('slides' in recipe) return (await import('./office')).slides(recipe.slides)
  if ('diagram' in recipe) return (await import('./office')).diagram(recipe.diagram)
  if ('plan' in recipe) return (await import('./office')).plan(recipe.plan)
  const parts: Record<string, Uint8Array> = {}
  for (const code of recipe.zip) {
    const part = storedFiles.get(code)!
    await ready(part)
    parts[part.name] = readFile(code)
  }
  const { zipSync } = await import('fflate')
  return zipSync(parts, { level: 0 })
}

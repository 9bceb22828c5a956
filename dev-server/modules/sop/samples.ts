import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { BriefingFile } from '../../../src/api/records/order'
import { collection } from '../../store'
import { madeFile, storedOnce } from '../files'
import { draw, type PictureName } from './drawings'

const samples = collection<{ id: string; attachCode: string }>('samples')

/** The code of a file that all orders share; it is created only once. */
const once = (id: string, keep: () => { attachCode: string }): string =>
  (samples.get(id) ?? samples.add({ id, attachCode: keep().attachCode })).attachCode

/** The sample photo of a step. */
export const example = (name: PictureName) => once(name, () => madeFile(`${name}.jpg`, { svg: draw(name) }))

const SCENES = ['cabinet', 'store', 'roof'] as const

/** A photo from a site, with its watermark. */
export const photo = (index: number, owner: string, title: string, line: string) =>
  madeFile(
    `${title}.jpg`,
    { picture: { scene: SCENES[index % SCENES.length]!, hue: 200 + index * 23, title, line, taken: true } },
    { owner },
  ).attachCode

const assets = join(dirname(fileURLToPath(import.meta.url)), 'assets')
const asset = (name: string) => storedOnce(join(assets, name))

/** A short film about working at height. */
export const briefing = (): BriefingFile => ({
  attachType: '0',
  attachCode: asset('briefing.webm'),
  attachName: '登高作业安全交底.webm',
  videoCover: asset('cover.webp'),
})

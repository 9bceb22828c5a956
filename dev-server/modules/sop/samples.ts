import { readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { BriefingFile } from '../../../src/api/records/order'
import { collection } from '../../store'
import { storeFile } from '../files'
import { draw, type PictureName } from './drawings'

const samples = collection<{ id: string; attachCode: string }>('samples')

/** The code of something that all orders share; kept once. */
function once(id: string, bytes: () => Uint8Array): string {
  const known = samples.get(id)
  if (known) return known.attachCode
  const { attachCode } = storeFile({ name: id, bytes: bytes() })
  samples.add({ id, attachCode })
  return attachCode
}

/** The example photo of a step. */
export const example = (name: PictureName) => once(`${name}.svg`, () => Buffer.from(draw(name)))

/** A photo that somebody took of it. */
export const photo = (name: PictureName, owner: string) =>
  storeFile({ name: `${name}.svg`, bytes: Buffer.from(draw(name, false)), owner }).attachCode

const assets = join(dirname(fileURLToPath(import.meta.url)), 'assets')
const asset = (name: string) => once(name, () => readFileSync(join(assets, name)))

/** Half a minute on working at height. */
export const briefing = (): BriefingFile => ({
  attachType: '0',
  attachCode: asset('briefing.webm'),
  attachName: '登高作业安全交底.webm',
  videoCover: asset('cover.webp'),
})

import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { BriefingFile } from '../../../src/api/records/order'
import { collection } from '../../store'
import { madeFile, storedOnce } from '../files'
import { stamped } from '../files/drawings'
import { draw, shownIn, type PictureName } from './drawings'

const samples = collection<{ id: string; attachCode: string }>('samples')

/** The code of a file that all orders share; it is created only once. */
const once = (id: string, keep: () => { attachCode: string }): string =>
  (samples.get(id) ?? samples.add({ id, attachCode: keep().attachCode })).attachCode

/** The sample photo of a step. */
export const example = (name: PictureName) => once(name, () => madeFile(`${name}.jpg`, { svg: draw(name) }))

/** What a step's photo shows, by the words of its name; the first match counts. */
const SHOWN: [PictureName, RegExp][] = [
  ['team', /合影|人员/],
  ['ladder', /梯|登高/],
  ['boxes', /外箱|铭牌|货|清单|物|打包|签收|库存/],
  ['night', /夜/],
  ['preview', /画面|预览|调试|设置/],
  ['cable', /线缆|穿管|标签|隐蔽|布线/],
  ['switch', /交换机|接线|主机/],
  ['cabinet', /箱|柜|供电|取电/],
  ['bracket', /支架|固定/],
  ['tidy', /清理|清场/],
]

/** A photo from a site, with its watermark. */
export const photo = (owner: string, title: string, line: string) => {
  const name = SHOWN.find(([, words]) => words.test(title))?.[0] ?? 'mounted'
  return madeFile(`${title}.jpg`, { svg: stamped(shownIn(name), title, line) }, { owner }).attachCode
}

const assets = join(dirname(fileURLToPath(import.meta.url)), 'assets')
const asset = (name: string) => storedOnce(join(assets, name))

/** A short film about working at height. */
export const briefing = (): BriefingFile => ({
  attachType: '0',
  attachCode: asset('briefing.webm'),
  attachName: '登高作业安全交底.webm',
  videoCover: asset('cover.webp'),
})

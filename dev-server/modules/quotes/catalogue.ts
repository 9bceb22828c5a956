/*
 * Flattens ITEMS into one list of priced variants when the module loads, and answers questions
 * about quotations from it. Sample rows for a solution come from that fixed list alone; the two
 * searches also read large.more, which a control can refill. poolFor filters by kind and keyword
 * and nests the hits by class, name, brand and specifications. pricedQuotas lists the prices of
 * one name, for labour multiplied by the factor of the province.
 */
import {
  SOURCE,
  type AskedPool,
  type AskedQuotas,
  type PricedQuota,
  type QuotaBrand,
  type QuotaClass,
  type QuotaName,
  type QuotaPool,
  type QuotationRow,
  type QuotedKind,
  type SceneSolution,
} from '../../../src/api/records/quote'
import { round } from '../../../src/lib/decimal'
import { amountOf } from '../../../src/lib/quoted'
import { regions, type Region } from '../../../src/lib/regions'
import { control } from '../../controls'
import { refuse } from '../../refusal'
import { remembered } from '../../store'
import { ITEMS } from './items'

interface Quota {
  id: string
  kind: QuotedKind
  className: string
  quotaName: string
  brand: string
  specifications: string
  unit: string
  price: number
  source: number
}

/**
 * The source of an item: only half of them belong to a scene's own list, the others to the project's or the common one.
 */
const sourceOf = (index: number) => [SOURCE.scene, SOURCE.scene, SOURCE.project, SOURCE.base][index % 4]!

/**
 * Ids count up from 4101 in the order of ITEMS, so an item inserted there shifts the ids of those
 * after it.
 */
let lastId = 4100
/**
 * The index is the item's place within its class, so all variants of an item share a source and
 * the cycle of four restarts with each class: places 0 and 1 belong to the scene, 2 to the
 * project, 3 to the common list.
 */
const QUOTAS: Quota[] = (Object.keys(ITEMS) as QuotedKind[]).flatMap((kind) =>
  Object.entries(ITEMS[kind]).flatMap(([className, items]) =>
    items.flatMap(([quotaName, unit, ...kinds], index) =>
      kinds.map(([brand, specifications, price]) => ({
        id: String(++lastId),
        kind,
        className,
        quotaName,
        brand,
        specifications,
        unit,
        price,
        source: sourceOf(index),
      })),
    ),
  ),
)

const large = remembered('quotas', () => ({ more: [] as Quota[] }))
/** Adds names to the catalogue, for testing long lists. */
control('quotas', ({ names = 0 }: { names?: number }) => {
  // Each call replaces the names added before, so 0 removes them again. Index 12 copies the first
  // variant a second time, with the id "912" and a name ending in "13号".
  large.more = Array.from({ length: Math.min(Number(names), 20_000) }, (_, index) => {
    const like = QUOTAS[index % 12]!
    return { ...like, id: `9${index}`, quotaName: `${like.quotaName}${index + 1}号`, source: SOURCE.scene }
  })
})

// ---- Scenes ----

interface Scene {
  projectSceneId: string
  /** No item can be added by hand. */
  baseQuote?: boolean
  solutions: string[]
}

const SCENES: Scene[] = [
  {
    projectSceneId: 'CJ2601',
    solutions: ['标准店方案', '旗舰店方案（含仓库、停车场及后场通道）', '社区小店方案'],
  },
  { projectSceneId: 'CJ2602', baseQuote: true, solutions: ['机房改造方案'] },
]

const sceneOf = (projectSceneId: unknown): Scene | undefined =>
  SCENES.find((one) => one.projectSceneId === projectSceneId)

/**
 * The number at the end of the id starts at 1, as in CJ260101 to CJ260103. The proposal reads it
 * back from the last digit, so a scene can have at most nine solutions. An unknown scene makes
 * this throw.
 */
export const solutionsOf = (projectSceneId: string): SceneSolution[] =>
  sceneOf(projectSceneId)!.solutions.map((projectSolutionName, index) => ({
    projectSceneId,
    projectSolutionId: `${projectSceneId}0${index + 1}`,
    projectSolutionName,
  }))

/** Converts an item of the catalogue to a row of a quotation. */
const rowOf = (quota: Quota, id: string, quotaNum: number): QuotationRow => {
  // The id belongs to the quotation, while quotaConfigId points back to the entry of the
  // catalogue.
  const row = {
    id,
    className: quota.className,
    quotaName: quota.quotaName,
    brand: quota.brand,
    specifications: quota.specifications,
    provinceName: '',
    cityName: '',
    unit: quota.unit,
    price: String(quota.price),
    quotaNum: String(quotaNum),
    quotaConfigId: quota.id,
    standardCode: `0${quota.kind}`,
    quoteSource: quota.source,
  }
  return { ...row, quotaAmount: amountOf(row) }
}

/**
 * Sample rows of one kind. Their ids depend on the position, so that everybody who starts a new quotation gets the same
 * ones.
 */
export const rowsOf = (kind: QuotedKind, of: string, count: number, first = 0): QuotationRow[] =>
  QUOTAS.filter((one) => one.kind === kind)
    .filter((_, index) => index % 2 === first % 2)
    .slice(0, count)
    .map((quota, index) => rowOf(quota, `${of}-${kind}${index}`, 1 + ((index * 5 + first * 3) % 12)))

/** The rows that the maker proposes for a solution. */
export const proposed = ({ projectSolutionId }: SceneSolution): Record<QuotedKind, QuotationRow[]> => {
  // For CJ260102 the index is 2: up to five materials, four labour rows and no others, taken from
  // the even places of each kind. The first count is 1 + (0 + 6) % 12 = 7, the next 12, then 5.
  const index = Number(projectSolutionId.slice(-1))
  return {
    1: rowsOf('1', projectSolutionId, 3 + index, index),
    2: rowsOf('2', projectSolutionId, 2 + index, index),
    3: rowsOf('3', projectSolutionId, index % 2, index),
  }
}

// ---- Searching the catalogue ----

/** Groups entries by a text, in their original order. */
function grouped<T>(all: T[], by: (one: T) => string): [string, T[]][] {
  const groups = new Map<string, T[]>()
  for (const one of all) {
    const group = groups.get(by(one))
    if (group) group.push(one)
    else groups.set(by(one), [one])
  }
  // A Map keeps the order in which its keys were first added, so the groups follow their first
  // entries.
  return [...groups]
}

/**
 * The text in specs decides both the name of the property and the source: in the common list each
 * variant is reported with SOURCE.base, whatever its own source is.
 */
const brandsOf = (quotas: Quota[], specs: 'sceneSpecQuotas' | 'baseSpecQuotas'): QuotaBrand[] =>
  grouped(quotas, ({ brand }) => brand).map(([brand, ofBrand]) => ({
    brand,
    [specs]: grouped(ofBrand, ({ specifications }) => specifications).map(([specifications, same]) => ({
      specifications,
      quotas: same.map(({ id, unit, kind, source }) => ({
        id,
        unit,
        standardCode: `0${kind}`,
        quoteSource: specs === 'baseSpecQuotas' ? SOURCE.base : source,
      })),
    })),
  }))

const namesOf = (quotas: Quota[], isScene: boolean): QuotaName[] =>
  grouped(quotas, ({ quotaName }) => quotaName).map(([quotaName, same]) => ({
    quotaName,
    serviceName: quotaName,
    ...(isScene
      ? { sceneBrandQuotas: brandsOf(same, 'sceneSpecQuotas') }
      : { baseBrandQuotas: brandsOf(same, 'baseSpecQuotas') }),
  }))

/** The app sends "01" or "1". */
const kindOf = (type: unknown): QuotedKind => {
  const kind = String(type).replace(/^0/, '')
  return kind in ITEMS ? (kind as QuotedKind) : refuse('报价类型不存在')
}

/** The first names, with all their variants. */
function firstNames(quotas: Quota[], most: number): Quota[] {
  const names = new Set<string>()
  // Set.add returns the set, which counts as true, so a new name is accepted and remembered in one
  // step. With most = 2, the names A, B, A, C, B leave A, B, A, B.
  return quotas.filter(({ quotaName }) => names.has(quotaName) || (names.size < most && names.add(quotaName)))
}

export function poolFor(asked: AskedPool): QuotaPool {
  const { keyword, projectSceneId, supplierQuoteQuotaType, pageSize } = asked
  // A page size that is missing, 0 or not a number means no limit. The limit counts names,
  // separately for each class and for each of its two lists.
  const most = Number(pageSize) || Infinity
  const kind = kindOf(supplierQuoteQuotaType)
  const word = String(keyword ?? '')
    .trim()
    .toLowerCase()
  const found = [...QUOTAS, ...large.more].filter(
    (one) =>
      one.kind === kind &&
      [one.quotaName, one.className, one.brand, one.specifications].some((text) =>
        text.toLowerCase().includes(word),
      ),
  )
  // Without a scene, the whole catalogue can be chosen.
  const inScene = ({ source }: Quota) => !projectSceneId || source !== SOURCE.base
  // Common items are removed before the names are counted, so they don't use up the limit of the
  // scene's list. The base list takes hits of any source, so a name can occur in both.
  return {
    serviceTypeQuotas: grouped(found, ({ className }) => className).map(
      ([serviceType, same]): QuotaClass => ({
        serviceType,
        sceneServiceNameQuotas: namesOf(firstNames(same.filter(inScene), most), true),
        baseServiceNameQuotas: namesOf(firstNames(same, most), false),
      }),
    ),
    baseQuote: !!sceneOf(projectSceneId)?.baseQuote,
  }
}

// ---- Prices by place ----

/** The factors for the price of labour in each province. */
const FACTORS: Record<string, number> = { 江苏省: 1, 浙江省: 1.05, 上海市: 1.2, 安徽省: 0.9 }

export async function provinces(): Promise<Region[]> {
  return regions()
}

export async function pricedQuotas(asked: AskedQuotas): Promise<PricedQuota[]> {
  const { className, quotaName, standardCode } = asked
  const all = [...QUOTAS, ...large.more].filter(
    (one) => one.className === className && one.quotaName === quotaName,
  )
  const byDistrict = standardCode === '02'
  // An empty or missing field in the question fits anything.
  const fits = (one: PricedQuota) =>
    (['brand', 'specifications', 'provinceName', 'cityName'] as const).every(
      (field) => !asked[field] || asked[field] === one[field],
    )
  const priced = ({ id, brand, specifications, unit, price, kind }: Quota): PricedQuota => ({
    id,
    brand,
    specifications,
    unit,
    price: String(price),
    standardCode: `0${kind}`,
    provinceName: '',
    cityName: '',
  })
  if (!byDistrict) return all.map(priced).filter(fits)
  // Each place has one price, that of the simplest variant.
  const [plain] = all
  if (!plain) return []
  // Provinces without a factor are left out. The region's value is appended to the id, since the
  // same variant is repeated for each city. A plain price of 80 becomes round(80 * 1.2) = 96 in
  // 上海市.
  return (await regions())
    .filter(({ label }) => label in FACTORS)
    .flatMap(({ label: provinceName, children = [] }) =>
      children.map(({ value, label: cityName }) => ({
        ...priced(plain),
        id: `${plain.id}${value}`,
        price: String(round(plain.price * FACTORS[provinceName]!)),
        provinceName,
        cityName,
      })),
    )
    .filter(fits)
}

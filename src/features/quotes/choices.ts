import type { Reply } from '@/api/endpoint'
import { getProvinceOrCity, getSublistByKey, searchSupplierQuoteQuotaPool } from '@/api/quotes'
import { SOURCE, type QuotaBrand, type QuotationRow, type QuotedKind } from '@/api/records/quote'

/** The choices for a row: brands and their specifications, or provinces and their cities. */
export interface Choices {
  firsts: () => Promise<string[]>
  seconds: (first: string) => Promise<string[]>
  /**
   * What the catalogue knows about the two choices, such as unit and price; without it, the user types that himself.
   */
  found?: (first: string, second: string) => Promise<Partial<QuotationRow>>
}

const specsOf = (brand?: QuotaBrand) => brand?.sceneSpecQuotas ?? brand?.baseSpecQuotas ?? []

export function ofBrands(brands: () => Promise<QuotaBrand[]>): Choices {
  const specs = async (first: string) => specsOf((await brands()).find(({ brand }) => brand === first))
  return {
    firsts: async () => (await brands()).map(({ brand }) => brand),
    seconds: async (first) => (await specs(first)).map(({ specifications }) => specifications),
    async found(first, second) {
      const [quota] =
        (await specs(first)).find(({ specifications }) => specifications === second)?.quotas ?? []
      if (!quota) return {}
      const { id: quotaConfigId, unit, standardCode, quoteSource } = quota
      return { quotaConfigId, unit, standardCode, quoteSource }
    },
  }
}

async function answer<T>(asked: Promise<Reply<T>>): Promise<T> {
  const { ok, data, message, msg } = await asked
  if (!ok) throw new Error(message || msg || '加载失败')
  return data
}

/** For a row that is already in the quotation: searches its item in the catalogue from which it was added. */
export function ofPool(
  row: QuotationRow,
  kind: QuotedKind,
  scene: { projectNo: string; projectSceneId: string },
) {
  let pool: Promise<QuotaBrand[]> | undefined
  const isBase = Number(row.quoteSource) === SOURCE.base
  const load = async () => {
    const asked = { keyword: '', ...scene, supplierQuoteQuotaType: kind }
    const { serviceTypeQuotas } = await answer(searchSupplierQuoteQuotaPool(asked, { quiet: true }))
    const ofClass = serviceTypeQuotas.find(({ serviceType }) => serviceType === row.className)
    const names = ofClass?.[isBase ? 'baseServiceNameQuotas' : 'sceneServiceNameQuotas']
    const item = names?.find(({ serviceName }) => serviceName === row.quotaName)
    return item?.baseBrandQuotas ?? item?.sceneBrandQuotas ?? []
  }
  return ofBrands(
    () =>
      (pool ??= load().catch((error: unknown) => {
        pool = undefined
        throw error
      })),
  )
}

const distinct = (texts: string[]) => [...new Set(texts)]

/** For items whose price depends on the choices. */
export function ofPrices({ className, quotaName }: QuotationRow, districts: boolean): Choices {
  const [first, second] = districts
    ? (['provinceName', 'cityName'] as const)
    : (['brand', 'specifications'] as const)
  const ask = (more: object = {}) =>
    answer(
      getSublistByKey(
        { className, quotaName, ...more, ...(districts && { standardCode: '02' }) },
        { quiet: true },
      ),
    )
  return {
    firsts: async () => distinct((await ask()).map((one) => one[first])),
    seconds: async (chosen) => distinct((await ask({ [first]: chosen })).map((one) => one[second])),
    async found(chosen, then) {
      const [quota] = await ask({ [first]: chosen, [second]: then })
      if (!quota) return {}
      const { id: quotaConfigId, unit, price, standardCode } = quota
      return { quotaConfigId, unit, price, standardCode }
    },
  }
}

/** All provinces and cities, for labour that is entered by hand. */
export const ofCountry: Choices = {
  firsts: async () =>
    (await answer(getProvinceOrCity({ provinceName: '' }, { quiet: true }))).map(
      ({ provinceName }) => provinceName,
    ),
  seconds: async (provinceName) =>
    (await answer(getProvinceOrCity({ provinceName }, { quiet: true }))).map(
      ({ cityName }) => cityName ?? '',
    ),
}

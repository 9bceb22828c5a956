/** A provider's quotation for an order, row by row. */

/** The three lists of a quotation: material, labour, and other costs. */
export const QUOTED = { material: '1', labour: '2', other: '3' } as const
export type QuotedKind = (typeof QUOTED)[keyof typeof QUOTED]

/** The source of a row: the scene's own catalogue (1, 2), the common one (3), or typed by hand. */
export const SOURCE = { scene: 1, project: 2, base: 3, custom: 5 } as const

export interface QuotationRow {
  /** Stays the same through every change, whoever makes it. */
  id: string
  className: string
  quotaName: string
  brand: string
  specifications: string
  /** Of labour in a quotation of the first version. */
  provinceName: string
  cityName: string
  unit: string
  /** As they were typed. */
  price: string
  quotaNum: string
  quotaAmount: number
  /** The item of the catalogue; empty or 0 where somebody typed it. */
  quotaConfigId: string | number
  standardCode: string
  quoteSource: number | string
}

/** One way to equip a project's scene; each has a quotation of its own. */
export interface SceneSolution {
  projectSceneId: string
  projectSolutionId: string
  projectSolutionName: string
}

export interface QuotedAmounts {
  materialAmount: number
  laborAmount: number
  otherAmount: number
}

/** The rows of one solution, as the server has them. */
export interface SolutionQuote extends QuotedAmounts {
  projectSolutionId: string
  projectSolutionName: string
  materialQuotes: QuotationRow[]
  laborQuotes: QuotationRow[]
  otherQuotes: QuotationRow[]
}

/** The rows of one solution, as they are saved. */
interface SolutionQuoteList extends SceneSolution, QuotedAmounts {
  materialQuoteList: QuotationRow[]
  manualQuoteList: QuotationRow[]
  otherQuoteList: QuotationRow[]
  /** All three, one after the other. */
  quoteList: QuotationRow[]
}

interface Quotation {
  quoteNo: string
  adjustType: string
  remark: string
  createUser: string
  projectName: string
  taskNo: string
  quoteType?: string
  /** Counts the saves: who saves over somebody else's has to see them first. */
  version: number
}

/** The key of a quotation: its order. The quotation's own number may have changed since the page was loaded. */
export interface OfQuotation {
  taskNo?: string
  quoteNo?: string
}

/** The fields that only the server sets. */
interface Standing {
  /** False: the order is past changing it. Servers that don't say it leave that to the order's page. */
  canOperate?: boolean
}

/** The second version, with a quotation for each solution. */
export interface SolutionQuotation extends Quotation, Standing {
  solutionQuotes: SolutionQuote[]
}

export interface SavedSolutionQuotation extends Quotation {
  projectNo: string
  projectSceneId: string
  projectQuotationMode: string
  projectQuoted: string
  canOperate: string
  profitRate: string
  taxRate: string
  costAmount: number
  profitAmount: number
  taxAmount: number
  totalAmount: number
  materialAmount: number
  laborAmount: number
  otherAmount: number
  supplierQuoteSolutions: SolutionQuoteList[]
  solutionQuoteList: SolutionQuoteList[]
}

/** The first version: one quotation with profit and tax. */
export interface SavedPlainQuotation extends Quotation {
  projectNo: string
  /** In percent; empty until it was chosen. */
  profitRate: number | string
  taxRate: number | string
  costAmount: number
  profitAmount: number
  taxAmount: number
  totalAmount: number
  materialAmount: number
  manualAmount: number
  otherAmount: number
  materialQuoteList: QuotationRow[]
  manualQuoteList: QuotationRow[]
  otherQuoteList: QuotationRow[]
}
export type PlainQuotation = SavedPlainQuotation & Standing

/**
 * The refusal of a save because somebody else has changed the quotation meanwhile: his changes are loaded, and merged
 * with the user's.
 */
export const CHANGED = 409

/** The key of the saved quotation. A refusal has it, too, when the order already has one. */
export interface QuotationSaved {
  quoteNo: string
}

// ---- The catalogue ----

interface QuotaItem {
  id: string
  unit: string
  standardCode: string
  quoteSource: number
}
interface QuotaSpecification {
  specifications: string
  quotas: QuotaItem[]
}
export interface QuotaBrand {
  brand: string
  sceneSpecQuotas?: QuotaSpecification[]
  baseSpecQuotas?: QuotaSpecification[]
}
export interface QuotaName {
  quotaName: string
  serviceName: string
  sceneBrandQuotas?: QuotaBrand[]
  baseBrandQuotas?: QuotaBrand[]
}
export interface QuotaClass {
  serviceType: string
  sceneServiceNameQuotas: QuotaName[]
  baseServiceNameQuotas: QuotaName[]
}
export interface QuotaPool {
  serviceTypeQuotas: QuotaClass[]
  /** Nothing can be added by hand. */
  baseQuote: boolean
}

export interface AskedPool {
  keyword: string
  projectNo?: string
  projectSceneId?: string
  /** "1" or "01", and so on. */
  supplierQuoteQuotaType: string
  /** So many names of each class are enough to begin with. Without it, all come. */
  pageSize?: number
}

/** A search in the catalogue, by the choices so far. */
export interface AskedQuotas {
  className: string
  quotaName: string
  brand?: string
  specifications?: string
  provinceName?: string
  cityName?: string
  /** "02": labour. */
  standardCode?: string
}
export interface PricedQuota {
  id: string
  brand: string
  specifications: string
  provinceName: string
  cityName: string
  unit: string
  price: string
  standardCode: string
}
export interface QuotedDistrict {
  provinceName: string
  cityName?: string
}

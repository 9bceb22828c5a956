import type { SceneSolution } from '@/api/records/quote'

/** The query of both quotation pages. */
interface Quoted {
  /** The service order's code. */
  taskNo: string
  projectName?: string
  projectNo?: string
  /** The number of the quotation, if there is one already. */
  quoteNo?: string
  /** "false": the quotation is read-only. */
  canOperate?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The chosen item, as the JSON of a `QuotedItem`. */
    addQuotaProject: string
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The first version, with profit and tax. */
    'pages/page/suborder/projectQuotation/projectQuotation': Quoted
    /** The second version, with a quotation for each solution. */
    'pages/page/suborder/projectQuotation/projectQuotationNew': Quoted & {
      projectQuotationMode?: string
      projectQuoted?: string
      supplierQuoteSolutions?: SceneSolution[]
    }
    /** Lets the user choose an item for one of the lists, and sends it by the event `addQuotaProject`. */
    'pages/page/suborder/projectQuotation/materialQuote': {
      /** The list: "01" to "03" in the second version, "1" to "3" in the first. */
      projectType: string
      /** The order, which is the key of the draft. */
      taskNo: string
      projectNo?: string
      projectSceneId?: string
    }
  }
}

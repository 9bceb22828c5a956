import type { SceneSolution } from '@/api/records/quote'

/** What both pages of a quotation are given. */
interface Quoted {
  /** The service order's code. */
  taskNo: string
  projectName?: string
  projectNo?: string
  /** The quotation, where there is one already. */
  quoteNo?: string
  /** "false": it only stands to be read. */
  canOperate?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** An item that was chosen for a quotation: the text of a `QuotedItem`. */
    addQuotaProject: string
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The first version, with profit and tax. */
    'pages/page/suborder/projectQuotation/projectQuotation': Quoted
    /** The second version, with a part for each solution. */
    'pages/page/suborder/projectQuotation/projectQuotationNew': Quoted & {
      projectQuotationMode?: string
      projectQuoted?: string
      supplierQuoteSolutions?: SceneSolution[]
    }
    /** Chooses an item for one list of a quotation, and tells it as the event `addQuotaProject`. */
    'pages/page/suborder/projectQuotation/materialQuote': {
      /** "01" to "03" for the second version, "1" to "3" for the first. */
      projectType: string
      /** The order, to which what was typed belongs. */
      taskNo: string
      projectNo?: string
      projectSceneId?: string
    }
  }
}

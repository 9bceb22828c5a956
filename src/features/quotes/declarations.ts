/** What both pages of a quotation are given. */
interface Quoted {
  /** The service order's code. */
  taskNo: string
  projectName?: string
  projectNo?: string
  /** The quotation, where there is one already. */
  quoteNo?: string
}

export {}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/suborder/projectQuotation/projectQuotation': Quoted
    /** The second version, with several solutions to choose from. */
    'pages/page/suborder/projectQuotation/projectQuotationNew': Quoted & {
      projectQuotationMode?: string
      projectQuoted?: string
      supplierQuoteSolutions?: unknown[]
      /** "false": it only stands to be read. */
      canOperate?: string
    }
  }
}

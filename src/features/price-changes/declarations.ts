export {}

declare module '@/platform/events' {
  interface AppEvents {
    /** A change of a project's price was submitted or decided: the list of changes loads again. */
    prochangeupdate: void
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** Two kinds of price changes: one made by the maker, and one that somebody of the provider applies for. */
    'pages/page/workspace/engineer/pcsureDetail': { id: string; readState?: string }
    /** A change of the amount that the maker pays for an order. */
    'pages/page/workspace/engineer/costCheckDetail': { id: string }
    'pages/page/workspace/engineer/pcReply': { changeNo: string }
    /** The application for another amount of an order; `btnShow` "false" hides its button. */
    'pages/page/suborder/serviceManagement/projectChange': {
      orderCode: string
      projectName?: string
      btnShow?: string
    }
    'pages/page/suborder/serviceManagement/projectChangeDetail': { changeNo: string }
  }
}

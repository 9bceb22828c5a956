export {}

declare module '@/platform/events' {
  interface AppEvents {
    /** An order has changed: the lists of service orders load anew when they show next. */
    orderInfoRefresh: true
    /** A temporary engineer's record was corrected: whoever chooses persons loads them anew. */
    refreshPersonList: void
  }
}

declare module '@/platform/pages' {
  interface PageResults {
    /** The appointment was stored or its failure reported: the opener loads the order anew. */
    'pages/page/suborder/serviceManagement/appointmentWorkOrder': true
  }
}

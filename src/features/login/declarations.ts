export {}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The current text of a content type, or one earlier version with its title. */
    'pages/login/agreement': { type?: string; id?: string; contentTypeName?: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** JSON text: the time of the last award by account. */
    firstLoginObj: string
    /** The guide was passed. */
    launchFlag: boolean
    /** The answer to the question for consent: "1" agreed, "0" declined. */
    privacy: string
    /** The last state of the agreement tick; it starts unticked all the same. */
    isagreezr: boolean
    /** The number that waits for its code, and since when. */
    loginCodeSent: { phone: string; at: number }
    /** A provider's invitation, out of the code that opened the app. */
    invitation: string
    zraccountAndPs: { account: string; password: string }
  }
}

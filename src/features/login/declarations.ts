export {}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The current text of a content type, or an earlier version by its id, with its title. */
    'pages/login/agreement': { type?: string; id?: string; contentTypeName?: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** As JSON: the time of the last award, by account. */
    firstLoginObj: string
    /** Whether the user has seen the introduction. */
    launchFlag: boolean
    /** Whether the user has agreed to the privacy policy: "1" yes, "0" no. */
    privacy: string
    /** The last state of the checkbox for the agreements. It isn't used to preselect the checkbox. */
    isagreezr: boolean
    /** The phone number to which the last code was sent, and the time. */
    loginCodeSent: { phone: string; at: number }
    /** The invitation code of a provider, from the link that opened the app. */
    invitation: string
    zraccountAndPs: { account: string; password: string }
  }
}

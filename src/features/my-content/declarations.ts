declare module '@/platform/pages' {
  interface PageQueries {
    /** `text` fills in the description, which the user can still edit. */
    'pages/page/knowledge/myProblem': { text?: string }
    /** "2": the feedback from the page 帮助与反馈. */
    'pages/page/knowledge/problemList': { type?: string }
    'pages/page/knowledge/draft': { informationNo: string; type: string }
    'pages/page/knowledge/myProblemDetails': { informationNo: string; type: string }
    'pages/page/personal/myFunctions/myRelease/publishResults': {
      informationNo: string
      /** The kind of post. "0": article, "2": video, "1": question, "3": answer, "5": data package. */
      searchType: string
      /** Only for answers. */
      replyId?: string
      /** Only for videos. */
      url?: string
      poster?: string
    }
  }
}

export {}

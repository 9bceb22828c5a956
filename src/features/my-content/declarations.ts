declare module '@/platform/pages' {
  interface PageQueries {
    /** What he is about to ask for, in words that he can change. */
    'pages/page/knowledge/myProblem': { text?: string }
    /** "2": what was written under 帮助与反馈. */
    'pages/page/knowledge/problemList': { type?: string }
    'pages/page/knowledge/draft': { informationNo: string; type: string }
    'pages/page/knowledge/myProblemDetails': { informationNo: string; type: string }
    'pages/page/personal/myFunctions/myRelease/publishResults': {
      informationNo: string
      /** "0" article, "2" film, "1" question, "3" answer, "5" data package. */
      searchType: string
      /** Of an answer. */
      replyId?: string
      /** Of a film. */
      url?: string
      poster?: string
    }
  }
}

export {}

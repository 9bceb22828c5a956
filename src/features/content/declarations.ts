import type { WikiBanner } from '@/api/records/community'

declare module '@/platform/pages' {
  interface PageQueries {
    /** An article ("0") or a question with its answers ("1"). "notBar": a tapped notice opened it. */
    'pages/page/knowledge/articleDetailOfFile': { informationNo: string; type?: string; source?: string }
    'pages/page/knowledge/articleDetail': { informationNo: string; type?: string; source?: string }
    'pages/page/knowledge/videoDetailOfFile': { informationNo: string; type?: string; source?: string }
    /** Posts ("publish"), asks ("ask") or answers the question `informationNo` ("answer"). */
    'pages/page/ecologicalCommunity/releasePage': {
      type: 'publish' | 'ask' | 'answer'
      informationNo?: string
      /** The question. */
      title?: string
      /** Whoever comes from a circle posts there. */
      circleNo?: string
    }
    'pages/page/ecologicalCommunity/dataDetail': { packageNo: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The posters of each place, as they were last. */
    communityBanners: Record<string, WikiBanner[]>
  }
}

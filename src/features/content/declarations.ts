import type { WikiBanner } from '@/api/records/community'

declare module '@/platform/pages' {
  interface PageQueries {
    /**
     * An article (`type` "0"), or a question with its answers ("1"). `source` "notBar": it was opened from a notice.
     */
    'pages/page/knowledge/articleDetailOfFile': { informationNo: string; type?: string; source?: string }
    'pages/page/knowledge/articleDetail': { informationNo: string; type?: string; source?: string }
    'pages/page/knowledge/videoDetailOfFile': { informationNo: string; type?: string; source?: string }
    /** Writes a post ("publish"), a question ("ask"), or an answer to the question `informationNo` ("answer"). */
    'pages/page/ecologicalCommunity/releasePage': {
      type: 'publish' | 'ask' | 'answer'
      informationNo?: string
      /** The title of the question. */
      title?: string
      /** The circle that is selected first. */
      circleNo?: string
    }
    'pages/page/ecologicalCommunity/dataDetail': { packageNo: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The cached banners of each place. */
    communityBanners: Record<string, WikiBanner[]>
  }
}

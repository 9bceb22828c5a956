/**
 * Adds the `id` that the bid detail page takes to `PageQueries`; the empty export makes this a
 * module, so the block extends '@/platform/pages' instead of declaring it anew.
 */
export {}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/workspace/serviceBidding/biddingDetail': { id: string }
  }
}

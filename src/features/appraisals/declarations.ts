/**
 * Adds a page's query to `PageQueries`; the empty export makes this a module, so the declaration
 * extends the existing one.
 */
export {}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/workspace/serviceAppraise/egAppraiseDetail': { engineerId: string; engineerName: string }
  }
}

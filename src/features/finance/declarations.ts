import type { Deduction } from './notices'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/notice/details': { id: string }
    'pages/page/deductionDetail/deductionDetail': { ducInfo?: Deduction }
  }
}

import type { PushedNotice } from '@/platform/push'
import type { Deduction } from './notices'

/** A notice that reached this phone. */
export interface PushRecord {
  title: string
  content: string
  pushTime: unknown
  /** For whom: the account, followed by the kind of his role. */
  flag: string
  isRead: 0
  skipId: unknown
}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/workspace/engineer/messageDetail': { id: string }
    'pages/page/workspace/engineer/costCheckDetail': { id: string }
    'pages/page/notice/details': { id: string }
    'pages/page/deductionDetail/deductionDetail': { ducInfo?: Deduction }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The newest first. */
    pushDataList: PushRecord[]
    /** The user tapped it, and its page hasn't opened yet. */
    tappedNotice: PushedNotice
  }
}

import type { PushedNotice } from '@/platform/push'
import type { Deduction } from './notices'

/** A notice that this phone has received. */
export interface PushRecord {
  title: string
  content: string
  pushTime: unknown
  /** The receiver: his account, followed by the kind of his role. */
  flag: string
  isRead: 0
  skipId: unknown
}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/workspace/engineer/messageDetail': { id: string }
    'pages/page/notice/details': { id: string }
    'pages/page/deductionDetail/deductionDetail': { ducInfo?: Deduction }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The newest first. */
    pushDataList: PushRecord[]
    /** The notice that the user has tapped, until its page is open. */
    tappedNotice: PushedNotice
  }
}

import type { PushedNotice } from '@/platform/push'
import type { Sections } from './sections'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/workspace/engineer/messageDetail': { id: string }
    'pages/page/workspace/engineer/costCheckDetail': { id: string }
    'pages/page/workspace/serviceAppraise/egAppraiseDetail': { engineerId: string; engineerName: string }
    'pages/page/workspace/serviceBidding/biddingDetail': { id: string }
    /** "join": by a number that somebody has told; else a new one. */
    'pages/page/workspace/videoMeeting/initiateMeeting': { model?: 'join' }
  }
}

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

declare module '@/platform/storage' {
  interface StoredValues {
    workbench: Sections
    /** Words that led to a tool. */
    LOCALSEARCHHISTORY: string[]
    /** The newest first. */
    pushDataList: PushRecord[]
    /** The user tapped it, and its page hasn't opened yet. */
    tappedNotice: PushedNotice
  }
}

import type { Right } from './money'

/** Ratings from 0 to 5. */
export interface Scores {
  attitude: number
  profession: number
  standard: number
  timely: number
  safety: number
  coordinate: number
  communication: number
}

/** A provider's averages. */
export interface ProviderScores extends Scores {
  avg: number
  appraiseStatTime: string
}

export interface EngineerScores extends Scores {
  avg: number
  appraiseCount: number
  /** His grade: 5 to 9. */
  engineer?: { levelId: number; levelName: string }
  /** What it gives him. */
  equityItemList?: Right[]
}

/** A provider's averages with its grade, 1 to 4. */
export interface ProviderGrade extends Scores {
  avg: number
  supplier?: {
    levelId: number
    levelName: string
    periodTime: string
    integralTotal: number
    integralUse: number
  }
  equityItemList?: Right[]
}

/** A month's quality figure of a provider. */
export interface QualityItem {
  qualityName: string
  qualityValue: number | string
  /** "1" to "4": in percent, "5": in points. */
  qualityType: string
  grade: number
}

export interface AppraisalCounts {
  /** With "%". */
  goodRate: string
  goodCount: number
  midCount: number
  badCount: number
}

export interface AppraisalQuery {
  pageNo: number
  pageSize: number
  /** "10" good, "20" medium, "30" bad; empty for all. */
  appraiseState: string
  /** 1 all, 2 those with words. */
  contentType: 1 | 2
  /** "1" project managers', "2" customers'; empty for everybody's. */
  appraiseInfoType: string
  engineerId?: string
}

export interface AppraisalRow {
  id: string
  engineerName: string
  appraiseTime: string
  /** 300: of a project, not of an order. */
  appraiseType: number
  networkName: string
  orderCode: string
  itemList?: { name: string; value: number }[]
  synthesizeSatisfy?: number
  appraiseContent: string
  /** With ";" between them. */
  appraiseTag?: string
}

/** The ratings of one engineer. */
export interface RatedEngineer {
  engineerId: string
  engineerName: string
  finCount: number
  goodAppraiseCount: number
  goodRate: number
  avg: number
}

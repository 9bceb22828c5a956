import type { AppraisalQuery, Scores } from '../../../src/api/records/appraisal'
import { collection } from '../../store'

/** In the order in which people are asked. */
export const SCORES: Record<keyof Scores, string> = {
  attitude: '服务态度',
  profession: '专业性',
  standard: '规范性',
  timely: '及时性',
  safety: '安全意识',
  coordinate: '配合度',
  communication: '沟通能力',
}
export const KEYS = Object.keys(SCORES) as (keyof Scores)[]

/** The rating of an engineer's work by a customer or a project manager. */
export interface Appraisal {
  id: string
  /** Missing for a project, which is rated as a whole. */
  workOrderCode?: string
  orderCode: string
  networkName: string
  supplierId: string
  engineerId: string
  engineerName: string
  /** "1" project manager, "2" customer. */
  by: '1' | '2'
  scores: Scores
  words: string
  tags: string[]
  time: number
}

export const appraisals = collection<Appraisal>('ratings')

/** Whether the customer has rated the work of this engineer. */
export const isRated = ({
  workOrderCode,
  operatorId,
}: {
  workOrderCode: string
  operatorId: string
}): boolean =>
  !!appraisals.find(
    (one) => one.by === '2' && one.workOrderCode === workOrderCode && one.engineerId === operatorId,
  )

const round = (number: number) => Math.round(number * 10) / 10
export const mean = (numbers: number[]): number =>
  round(numbers.reduce((sum, one) => sum + one, 0) / (numbers.length || 1))
export const overall = ({ scores }: Appraisal): number => mean(KEYS.map((key) => scores[key]))

/** "10" good, "20" medium, "30" bad. */
export function stateOf(one: Appraisal): string {
  const score = overall(one)
  return score >= 4 ? '10' : score >= 3 ? '20' : '30'
}

export const averages = (all: Appraisal[]): Scores =>
  Object.fromEntries(
    KEYS.map((key) => [key, mean(all.map(({ scores }) => scores[key]))]),
  ) as unknown as Scores

/** The share of good ratings, in per cent. */
export const goodRate = (all: Appraisal[]): number =>
  Math.round((100 * all.filter((one) => stateOf(one) === '10').length) / (all.length || 1))

type Asked = Partial<Pick<AppraisalQuery, 'appraiseState' | 'contentType' | 'appraiseInfoType'>>

export const chosen = (all: Appraisal[], { appraiseState, contentType, appraiseInfoType }: Asked) =>
  all.filter(
    (one) =>
      (!appraiseState || stateOf(one) === String(appraiseState)) &&
      (Number(contentType) !== 2 || !!one.words) &&
      (!appraiseInfoType || one.by === String(appraiseInfoType)),
  )

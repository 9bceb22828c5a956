import type { Right } from '../../../src/api/records/money'

/** The advantages, each with the first grade that has it: "0" for providers, "1" for engineers. */
const RIGHTS: Record<string, [name: string, from: number][]> = {
  0: [
    ['参与区域服务单派发', 1],
    ['线上课程免费学习', 1],
    ['结算单优先审核', 2],
    ['高级培训名额', 2],
    ['重点项目优先派单', 3],
    ['专属客户经理', 3],
    ['年度优秀服务商评选', 4],
    ['区域独家合作机会', 4],
  ],
  1: [
    ['基础课程免费学习', 5],
    ['工作服领取', 5],
    ['同等条件优先派单', 6],
    ['工具补贴', 7],
    ['高级认证考试费用减免', 7],
    ['内部讲师资格', 8],
    ['年度优秀工程师评选', 8],
    ['疗养假期', 9],
  ],
}

/** The advantages of a grade, and those of higher ones. */
export const rightsAt = (type: string, levelId: number): Right[] =>
  (Object.hasOwn(RIGHTS, type) ? RIGHTS[type]! : []).map(([equityName, from]) => ({
    equityName,
    select: levelId >= from,
  }))

/*
 * Builds the options for filtering task lists and turns a user's choice into numbers and wording.
 * The choice keeps the picked values under each filter's `key`, so `sayStates` has to get the same
 * filters that the choice was made from, while `valuesOf` and the functions for days work without
 * them.
 */
import { MATERIAL, MATERIAL_TASK } from '@/api/records/material'
import { sayDay } from '@/lib/day'
import type { Chosen, Filter } from '@/ui/filters'

type Entries = [value: number, name: string][]

const group = (key: string, all: string, entries: Entries): Filter => ({
  key,
  all,
  options: entries.map(([value, name]) => ({ value, name })),
})
const TITLE = '单据状态'

/** The filters for a manager's own tasks. The value 0 means those that he has to handle. */
export const OF_MANAGER = [
  group('kind', TITLE, [
    [0, '待我处理'],
    [MATERIAL_TASK.collect, '领用单'],
    [MATERIAL_TASK.receive, '调拨单'],
    [MATERIAL_TASK.count, '盘点单'],
  ]),
]

/** The states in which a task is waiting for a warehouse. */
const warehouse = (mark: string): Entries => [
  [MATERIAL.toApprove, `仓库领用${mark}待审批`],
  [MATERIAL.toSend, `仓库调出${mark}待发货`],
  [MATERIAL.toReceive, `仓库调入${mark}待签收`],
  [MATERIAL.toCount, `仓库盘点${mark}待反馈`],
  [MATERIAL.toCountAgain, `仓库盘点${mark}审核驳回`],
]
/**
 * The mark only changes the wording: '-' gives 仓库领用-待审批, '：' gives 仓库领用：待审批. Values and order are
 * the same in both lists.
 */
export const OF_WAREHOUSES = [group('state', TITLE, warehouse('-'))]
export const OF_WAREHOUSE = [group('state', TITLE, warehouse('：'))]

/**
 * The first group has no options, so `sayStates` finds no name under its key.
 */
export const OF_OTHERS = [
  group('title', TITLE, []),
  group('site', '实施现场领用', [
    [MATERIAL.toCollect, '现场领用-待处理'],
    [MATERIAL.collected, '现场领用-已完成'],
  ]),
  group('warehouse', '仓库领用', [
    [MATERIAL.toApprove, '仓库领用-待审批'],
    [MATERIAL.approved, '仓库领用-审批通过'],
    [MATERIAL.rejected, '仓库领用-审批驳回'],
  ]),
  group('transfer', '调出调入', [
    [MATERIAL.toSend, '调出-待我发货'],
    [MATERIAL.sent, '调出-我已发货'],
    [MATERIAL.toReceive, '调入-待我签收'],
    [MATERIAL.received, '调入-我已签收'],
  ]),
  group('count', '盘点', [
    [MATERIAL.toCount, '盘点-待反馈'],
    [MATERIAL.toAudit, '盘点-待审核'],
    [MATERIAL.counted, '盘点-已结束'],
    [MATERIAL.toCountAgain, '盘点-审核驳回'],
  ]),
]

/**
 * Merges the groups and drops their keys: { site: [3], count: [7, 8] } becomes [3, 7, 8], and an
 * empty choice becomes [].
 */
export const valuesOf = (chosen: Chosen): number[] => Object.values(chosen).flat().map(Number)

/** The names of all chosen options. */
export const sayStates = (filters: Filter[], chosen: Chosen): string =>
  filters
    .flatMap(({ key, options }) => options.filter(({ value }) => chosen[key]?.includes(value)))
    .map(({ name }) => name)
    .join('，') || '所有状态'

export const sayDays = ([first, last]: [string, string]): string =>
  first && last ? `${sayDay(first)} 至 ${sayDay(last)}` : '时间筛选'

/**
 * Half a period counts as none: with one day empty the result has no properties at all.
 */
export const daysAsked = ([createTimeStart, createTimeEnd]: [string, string]) =>
  createTimeStart && createTimeEnd ? { createTimeStart, createTimeEnd } : {}

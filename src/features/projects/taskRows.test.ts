/*
 * Checks the rows of a few task types through their labels and texts, with partial tasks that hold
 * only the fields a case needs.
 */
import { expect, test } from 'vitest'
import type { TaskDetail } from '@/api/records/project'
import { rowsOf } from './taskRows'

/**
 * Keyed by label, so the order of rows isn't tested, and of two rows with the same label the later
 * would win.
 */
const rows = (given: Partial<TaskDetail>) =>
  Object.fromEntries(rowsOf(given as TaskDetail).map(({ label, text }) => [label, text]))

test('each kind of task tells what belongs to it', () => {
  const late = { arriveTimeRequire: '9日', finishTimeRequire: '10日', assignTime: '8日' }
  expect(rows({ taskTypeId: '503', ...late })['要求上门时间']).toBe('9日')
  expect(rows({ taskTypeId: '502', ...late })['要求完成时间']).toBe('10日')
  expect(rows({ taskTypeId: '501', ...late })['指派时间']).toBe('8日')
  const last = rows({ taskTypeId: '609', installUsableNum: 3 })
  expect(Object.keys(last)).not.toContain('任务模版')
  expect(last['剩余可派安装单数量']).toBe('3')
  const demand = { taskTypeId: '608', networkName: '一店', demandNo: 'XQ1' }
  expect(rows({ ...demand, taskCenterFinanceVO: { acceptType: '2', demandType: '安装' } })).toMatchObject({
    需求编号: 'XQ1',
    需求类型: '安装',
  })
  // Without finance data the task counts as a shop, not a demand.
  expect(rows({ ...demand, taskCenterFinanceVO: null })['网点名称']).toBe('一店')
  expect(rows({ taskTypeId: '3', contactName: '许' })).toMatchObject({ 联系人: '许', 任务模版: '默认模版' })
})

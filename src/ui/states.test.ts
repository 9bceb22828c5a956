/*
 * Holds lists of state words against the tone each must get, so that a change to one pattern or to
 * their order shows which words it moves.
 */
import { expect, test } from 'vitest'
import { toneOf } from './states'

test.each([
  [
    'warning',
    [
      '待签收',
      '待预约',
      '待派工',
      '待反馈',
      '待处理',
      '待提交',
      '未完成',
      '待投标',
      '待考试',
      '临期',
      '服务商开票',
    ],
  ],
  [
    'primary',
    [
      '待执行',
      '执行中',
      '待审核',
      '审核中',
      '评审中',
      '投标中',
      '待结算',
      '待验收',
      '未生效',
      '发票审核',
      '财务报销',
    ],
  ],
  ['success', ['已完成', '审核通过', '已中标', '合格', '发布成功', '同意', '在保中', '已签到']],
  ['danger', ['审核驳回', '已驳回', '未通过', '不合格', '发布失败', '已过期', '超期', '不同意', '整改中']],
  ['plain', ['已关闭', '已作废', '服务单已作废', '未中标', '已流标', '已结束', '已下架', '云栖里']],
])('%s: %j', (tone, states) => {
  // Pairs keep the word beside its tone, so a failure names it.
  expect(states.map((one) => [one, toneOf(one)])).toEqual(states.map((one) => [one, tone]))
})

test('whose turn it is decides where the word alone can’t', () => {
  // "已驳回" begins with neither 待 nor 未, so the turn is ignored.
  expect([toneOf('待处理', 'others'), toneOf('待审核', 'mine'), toneOf('已驳回', 'others')]).toEqual([
    'primary',
    'warning',
    'danger',
  ])
})

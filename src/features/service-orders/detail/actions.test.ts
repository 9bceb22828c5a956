/*
 * Checks which buttons `actionsOf` offers and which one is the main one. Each row lays a few
 * record fields and a few fields of the standing over one baseline, a project order that has no
 * appointment yet. The expected buttons are one text, in display order, with a star after the main
 * button.
 */
import { expect, it } from 'vitest'
import { actionsOf, type Standing } from './actions'

/**
 * Meets the conditions for cancelling one's own maintenance, apart from the state name that the
 * rows add. The last row keeps the name 林静 but changes the account to wt77, so 作废 disappears: a
 * known account outweighs the name.
 */
const own = {
  orderServiceTypeVO: { taskName: '维护', serviceType: 10 },
  orderSource: '120',
  createdBy: '林静',
  createDomainName: 'wt00',
}

it.each<[string, Partial<Standing['record']>, Partial<Standing>, string]>([
  ['to be signed for', { orderStatus: 30 }, {}, '拒单 签收*'],
  ['to dispatch, nobody called', { orderStatus: 50 }, {}, '预约* 派工'],
  ['to dispatch, appointed', { orderStatus: 50 }, { isShowYY: false }, '派工*'],
  ['to dispatch, support', { orderStatus: 50, taskType: '2500' }, {}, '派工*'],
  ['worked without an appointment', { orderStatus: 90 }, {}, '预约*'],
  ['worked without steps', { orderStatus: 90, templateIsSop: false }, {}, ''],
  ['to visit by who works alone, nobody called', { orderStatus: 10 }, { worksHimself: true }, '预约*'],
  ['to visit by who works alone', { orderStatus: 10 }, { worksHimself: true, isShowYY: false }, '去执行*'],
  ['to hand in', { orderStatus: 40 }, { isShowYY: false }, '反馈提交*'],
  ['being put right', { orderStatus: 78 }, {}, ''],
  ['of a product', { orderStatus: 30 }, { businessCategoryCode: '10' }, ''],
  ['read by an engineer', { orderStatus: 50 }, { administers: false }, '预约*'],
  ['his own maintenance', { orderStatus: 10, orderStatusName: '待上门', ...own }, {}, '作废 预约*'],
  [
    "a namesake's maintenance",
    { orderStatus: 10, orderStatusName: '待上门', ...own, createDomainName: 'wt77' },
    { isShowYY: false },
    '',
  ],
])('an order %s offers what can be done', (_, record, more, offered) => {
  // `record` is merged field by field, while `more` comes last and replaces whole fields of the
  // standing.
  const standing: Standing = {
    record: {
      orderStatus: 10,
      orderStatusName: '',
      taskType: '2200',
      parentOrderType: '',
      templateIsSop: true,
      payLockFlag: '0',
      orderServiceTypeVO: null,
      orderSource: '',
      createdBy: '',
      createDomainName: '',
      ...record,
    },
    businessCategoryCode: '20',
    isShowYY: true,
    taskProgress: 0,
    administers: true,
    user: { name: '林静', domainAccount: 'wt00' },
    ...more,
  }
  // Splitting an empty text gives one empty string, which the filter drops so that '' means no
  // buttons.
  expect(actionsOf(standing).map(({ text, main }) => text + (main ? '*' : ''))).toEqual(
    offered.split(' ').filter(Boolean),
  )
})

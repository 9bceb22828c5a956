import { expect, it } from 'vitest'
import type { Family } from './endpoint'
import { complaintOf, succeeded } from './reply'
import { sayableFields, withoutNumbers } from './sayable'

it.each<[Family, object, boolean, string]>([
  ['status', { status: 0, message: '操作成功' }, true, ''],
  ['status', { status: '0' }, true, ''],
  ['status', { status: 7, message: '余额不足' }, false, '余额不足'],
  ['status', { status: 7 }, false, '请求失败'],
  ['status', { code: '000' }, false, '请求失败'],
  ['code', { code: '000' }, true, ''],
  ['code', { code: '000', status: 5, message: '部分失败' }, true, '部分失败'],
  ['code', { code: '999', msg: '已被抢走' }, false, '已被抢走'],
  ['code', { code: '888', msg: '抢单暂停' }, false, ''],
  ['code', { code: '013', msg: '{"notesName":"李工"}' }, false, ''],
  ['success', { success: true }, true, ''],
  ['success', { success: false, message: '清除失败' }, false, '清除失败'],
  ['any', {}, true, ''],
  ['any', { success: true }, true, ''],
  ['any', { status: 3 }, false, '请求失败'],
])('of the family %s, %o is a success: %s, and says "%s"', (family, body, ok, words) => {
  expect(succeeded(body, family)).toBe(ok)
  expect(complaintOf(body, ok)).toBe(words)
})

it('statistics see which record failed, never who it was about', () => {
  const data = {
    orderCode: 'FW1',
    token: 't',
    idCard: '11010519491231002X',
    bankNo: '6222',
    list: [1],
    type: 2,
  }
  expect(sayableFields(data)).toEqual({ orderCode: 'FW1', type: 2 })
  expect(withoutNumbers('身份证11010519491231002X已注册，订单20260509')).toBe('身份证***已注册，订单20260509')
})

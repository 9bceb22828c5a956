/*
 * Lets a user change single fields of his own profile. Texts are trimmed and measured by `short`,
 * and results go to his record, except the name, which belongs to the user himself.
 */
import {
  updateEngineerAvatar,
  updateEngineerCompany,
  changeOrderState,
  changeOrderStatus,
  updateEngineerName,
  updateEngineerNickName,
} from '../../../src/api/people'
import { on, refuse } from '../../on'
import { storedFiles } from '../files'
import { detailOf, isRealName } from './record'

/** The endpoints by which engineers change single fields of their profile. */

const short = (text: string, most: number, what: string) =>
  [...text.trim()].length > most ? refuse(`${what}最多${most}个字`) : text.trim()

// `void` keeps the assigned text out of the answer. Only the upper limit is checked, so an empty
// nickname is accepted.
on(
  updateEngineerNickName,
  ({ data, user }) => void (detailOf(user.id).nickName = short(data.nickName, 30, '昵称')),
)

on(
  updateEngineerCompany,
  ({ data, user }) => void (detailOf(user.id).company = short(data.company, 100, '公司信息')),
)

on(updateEngineerName, ({ data, user }) => {
  const name = short(data.name, 30, '姓名')
  if (!name) refuse('请输入姓名')
  // Sending the unchanged name still succeeds after the check of the real name.
  if (isRealName(detailOf(user.id)) && name !== user.name) refuse('已实名认证，姓名不能修改')
  Object.assign(user, { name, shortName: name })
})

on(updateEngineerAvatar, ({ data, user }) => {
  if (storedFiles.get(data.avatar)?.owner !== user.id) refuse('头像已失效，请重新上传')
  detailOf(user.id).avatar = data.avatar
})

// ---- Whether he takes orders from the pool: two endpoints for the same value ----

const isOneOf = (given: unknown, on: string, off: string) =>
  [on, off].includes(String(given)) ? String(given) === on : refuse('接单状态有误')

// The record holds the opposite of what is sent: '10' stores false, '20' stores true, and other
// values are refused.
on(
  changeOrderStatus,
  ({ data, user }) => void (detailOf(user.id).pausesOrders = !isOneOf(data.orderStatus, '10', '20')),
)
// Here '1' stores false and '0' stores true.
on(
  changeOrderState,
  ({ data, user }) => void (detailOf(user.id).pausesOrders = !isOneOf(data.orderState, '1', '0')),
)

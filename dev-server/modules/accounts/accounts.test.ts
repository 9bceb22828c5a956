/*
 * Checks the rules for accounts by sending the app's own requests to a play server: changing the
 * phone number or password, closing an account, pausing orders and proving a name. The server
 * starts once, and the scenarios are reset before each test, so a test can change a seeded account
 * without affecting the next one. Some requests go through a logged-in person and reject on
 * refusal, while others return the raw answer, whose status and message are compared.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { rsaPublicData } from '../../../src/api/password'
import { grabSubmitFn, orderPage } from '../../../src/api/orders'
import { getzrPersonalInfo, authSave, changeOrderState, changeOrderStatus } from '../../../src/api/people'
import {
  cancelAccount,
  changePassword,
  codeLogin,
  mobileBindCheckCode,
  newLogin,
} from '../../../src/api/accounts'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { ask, logIn, playServer, turn } from '../../testing'
import { who } from '../../who'

beforeAll(() => playServer())
beforeEach(() => reset())

/**
 * The first number belongs to a seeded engineer, the second to nobody until a test uses it. The
 * code is the one that the server accepts for every phone.
 */
const [former, fresh, verificationCode] = ['13900000011', '13911110001', '246810']
const byCode = (phone: string) => ask(codeLogin, { phone, verificationCode, pushId: '' })
const byPassword = (userAccount: string, password: string) =>
  ask(newLogin, { userAccount, userPassword: rsaPublicData(password), pushId: '' })

test('a new number takes the place of the former one, which nobody else can use either', async () => {
  const change = (phone: string) => as(former)(mobileBindCheckCode, { phone, verificationCode })
  await expect(change('13900000001')).rejects.toThrow('已被其他账号使用')
  await change(fresh)
  // The answer got lost, so the same request comes again.
  await change(fresh)
  expect(await byCode(fresh)).toMatchObject({ status: 0, data: { user: { id: '100011', phone: fresh } } })
  // No account has this phone any more, but one still has it as its name. That is how the server
  // can tell a replaced number from an unknown one.
  expect((await byCode(former)).message).toContain('已更换')
  expect(await byPassword(fresh, 'Veitu_8351')).toMatchObject({ status: 0 })
  expect(await byPassword(former, 'Veitu_8351')).not.toMatchObject({ status: 0 })
  // The former number stays reserved through the account's name, so another user can't bind it.
  await expect(as('13900000001')(mobileBindCheckCode, { phone: former, verificationCode })).rejects.toThrow()
})

test('a new password ends the logins of the old one', async () => {
  const { token } = await logIn('11')
  const change = (oldPassword: string, newPassword: string) =>
    ask(
      changePassword,
      { oldPassword: rsaPublicData(oldPassword), newPassword: rsaPublicData(newPassword) },
      { token },
    )
  // Each row breaks one rule only, in the order in which the server checks them: the old password,
  // the strength of the new one, then whether both are equal.
  for (const [old, wanted, why] of [
    ['wrong', 'Xiangjian_72', '原密码错误'],
    ['Veitu_8351', 'abcdefgh', '至少三种'],
    ['Veitu_8351', 'Veitu_8351', '不能与原密码相同'],
  ] as const)
    expect((await change(old, wanted)).message).toContain(why)
  expect(await change('Veitu_8351', 'Xiangjian_72')).toMatchObject({ status: 0 })
  // The change also ends the login that asked for it, so its token is refused.
  expect(await ask(getzrPersonalInfo, {}, { token })).toMatchObject({ status: 1401 })
  expect(await byPassword(former, 'Veitu_8351')).not.toMatchObject({ status: 0 })
  expect(await byPassword(former, 'Xiangjian_72')).toMatchObject({ status: 0 })
})

test('an account with work to do stays; a closed one no longer logs in', async () => {
  await expect(as('13900000001')(cancelAccount)).rejects.toThrow('未完成的工单')
  // Nobody has this number after a reset, so the login has to create the account first.
  await logIn(fresh)
  await as(fresh)(cancelAccount)
  expect((await byCode(fresh)).message).toContain('已注销')
})

test('who stops taking orders can’t grab one, whichever address he stopped at', async () => {
  const artisan = as('13900000005')
  // The order is fetched while he still takes orders, so that the refusal below is due to his
  // status and not to a missing order.
  const { list } = await artisan(orderPage, { pageNum: 1, pageSize: 1, sort: '', areaIdList: [] })
  const offer = { taskNo: list[0]!.taskNo, orderCode: list[0]!.taskNo, dispatchCost: 1 } as never
  await artisan(changeOrderStatus, { orderStatus: '20' })
  expect((await artisan(getzrPersonalInfo))!.orderStatus).toBe('20')
  await expect(artisan(grabSubmitFn, offer)).rejects.toMatchObject({ code: '888' })
  // The other address uses other values: state 1 here is read back as status 10, and both
  // addresses change the same status.
  await artisan(changeOrderState, { orderState: '1' })
  expect((await artisan(getzrPersonalInfo))!.orderStatus).toBe('10')
})

test('a name is proved once, by a number that is nobody else’s', async () => {
  await logIn(fresh)
  const prove = (name: string, idCard: string) => as(fresh)(authSave, { name, idCard })
  await turn('verdict', { kind: 'realName', result: 'fail' })
  await expect(prove('林间晓', '320500199203150006')).rejects.toThrow('不一致')
  // The same request succeeds now: the failed verdict counted for one check only and left the name
  // unproved.
  await prove('林间晓', '320500199203150006')
  expect(who(fresh)!.name).toBe('林间晓')
  await expect(prove('林间晓', '320500199203150006')).rejects.toThrow('已完成')
  await logIn('13911110009')
  // The name differs here, so it is the number alone that causes the refusal.
  await expect(as('13911110009')(authSave, { name: '别人', idCard: '320500199203150006' })).rejects.toThrow(
    '其他账号',
  )
})

/*
 * Plays through what becomes of rights, papers, teams, work, warehouses, projects and money when
 * somebody is dismissed, removed as a temporary helper or closes his account. The tests bring
 * about a situation through calls, through steps of the server with `turn`, or by writing to the
 * records directly, and then check both the answers and the records. `dismiss` goes through the
 * administrator's call, while `part` dismisses in the model, where the one who dismisses can be
 * chosen. The records are reset before each test, so a test may change them freely.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { appReflush, cancelAccount } from '../src/api/accounts'
import { addCustomWorkLog } from '../src/api/attendance'
import { contractList, settlementList } from '../src/api/finance'
import { buyPolicySelect } from '../src/api/insurance'
import { getAppWarehouseList } from '../src/api/materials'
import { walletDetail } from '../src/api/money'
import {
  addTempAttend,
  checkEngineerStatus,
  deleteTemp,
  engineerCheck,
  getEngineerDetail,
  getEngineerList,
  getOption,
  getTree,
  personDetail,
} from '../src/api/people'
import { DECIDE, REVIEW } from '../src/api/records/member'
import { JOINING } from '../src/api/records/account'
import { FLOW } from '../src/api/records/project'
import { ORDER } from '../src/api/records/states'
import { notificationType } from '../src/lib/im/message'
import { quotaOrderDetailV2 } from '../src/api/quotes'
import { saveSopResult } from '../src/api/sop'
import { subOrderDetail, subOrderModify, workordercomplete } from '../src/api/workorders'
import { as } from './call'
import { ROLES } from './modules/accounts/roles'
import { signIn } from './modules/attendance/sign'
import { madeFile, mayOpen, storedFiles } from './modules/files'
import { marksOfTeam, memberOf, messages, teams } from './modules/im/model'
import { messages as notices } from './modules/notices/messages'
import { contracts } from './modules/finance/contracts'
import { settlements } from './modules/finance/model'
import { askRefund, judgeDeposit, payDeposit, receipt } from './modules/money/deposit'
import { amountsOf } from './modules/money/amounts'
import { orders } from './modules/orders/model'
import { move } from './modules/orders/moves'
import { dismiss as part } from './modules/people/leaving'
import { detailOf } from './modules/people/record'
import { engineersOf } from './modules/people'
import { appointManager, give, signForProject } from './modules/projects/life'
import { childProjects, flowOf } from './modules/projects/model'
import { sopItems } from './modules/sop/model'
import { orderRectification } from './modules/workorders/life'
import { isMember, orderOf, workOrders } from './modules/workorders/model'
import { hereFor } from './modules/workorders/seed'
import { reset } from './scenarios'
import { ask, logIn, playServer, turn } from './testing'
import { who } from './who'

/** Somebody leaves: what he may still do, and who takes over. "01" is 13900000001. */

beforeAll(() => playServer())
beforeEach(() => reset())

/**
 * Two digits stand for one of the prepared accounts: "12" becomes "13900000012". A whole number,
 * such as `taken` returns, stays as it is.
 */
const phone = (digits: string) => (digits.length === 2 ? `139000000${digits}` : digits)
const boss = as(phone('00'))
/**
 * Reports a TypeError with its text, so that a handler that breaks is not mistaken for one that
 * refuses.
 */
const outcome = (run: Promise<unknown>) =>
  run.then(
    () => 'done',
    (error: Error) => (error.name === 'TypeError' ? String(error) : 'refused'),
  )

/** Somebody whom 00 has taken in, with a role of these. */
async function taken(id: string, role: { roleId: string }): Promise<string> {
  // The approval needs a certificate, a department and a job, so these are made or looked up
  // first. It works only for somebody whose application the administrator 00 can see; otherwise
  // the call is rejected.
  const { attachCode } = madeFile('授权书.docx', { text: '' })
  const [job] = await boss(getOption, {})
  await boss(engineerCheck, {
    id,
    engineerApplyAction: DECIDE.approve,
    roleId: role.roleId,
    deptId: (await boss(getTree, {})).id,
    jobIdList: [job!.key],
    authorizationCertificate: attachCode,
  } as never)
  return who(id)!.phone
}
/**
 * Uses the same call as the approval, with another action. The reason turns up again in the notice
 * to him and in the record that his provider reads.
 */
const dismiss = (id: string) =>
  boss(engineerCheck, { id, engineerApplyAction: DECIDE.void, reason: '合同到期' } as never)

/**
 * The name and the identity number are the same for any phone number, which lets a later test see
 * whether they overwrite those of a known person.
 */
const team = (digits: string) => ({
  name: '临时乙',
  phone: digits,
  idCard: '320500199203150006',
  orderCode: '',
  personStatus: '',
  source: '0',
  roleCode: '',
})
const asked = { current: 1, pageSize: 50, supplierId: '', personName: '', roleCode: '' }
const page = { pageNum: 1, pageSize: 50 }

test('an administrator who was dismissed acts for nobody', async () => {
  const him = as(await taken('200601', ROLES.admin))
  // Three things that an administrator may do: list the engineers, add a helper and judge an
  // application. They run before and after the dismissal, so the refusals can only come from it.
  const tries = () =>
    Promise.all([
      outcome(him(getEngineerList, { ...asked, flag: 1 })),
      outcome(him(addTempAttend, team('13911112222') as never)),
      outcome(him(engineerCheck, { id: '200602', engineerApplyAction: '50', reason: '照片反光' })),
    ])
  expect(await tries()).toEqual(['done', 'done', 'done'])
  expect((await him(settlementList, { ...page, keyword: '', conditionCode: '' })).total).toBeGreaterThan(0)
  await dismiss('200601')
  expect(await tries()).toEqual(['refused', 'refused', 'refused'])
  // Lists of money matters don't refuse him; they come back empty.
  expect((await him(settlementList, { ...page, keyword: '', conditionCode: '' })).total).toBe(0)
  expect((await him(contractList, { current: 1, pageSize: 9 })).total).toBe(0)
  expect(notices.filter(({ userId }) => userId === '200601').at(-1)!.content).toContain('合同到期')
})

test('who was dismissed leaves his provider his name, not his papers', async () => {
  await taken('200601', ROLES.engineer)
  const read = () => boss(getEngineerDetail, { userAccount: who('200601')!.userAccount })
  // The field holds the codes of several files, separated by commas; the first one is enough here.
  const paper = storedFiles.get(detailOf('200601').cardPhoto.split(',')[0])!
  const opens = () => mayOpen(paper, who(phone('00'))!.id)
  expect([(await read()).certificateVOList.length, opens()]).toEqual([1, true])
  await dismiss('200601')
  const { name } = who('200601')!
  // The papers vanish from the answer, and the file itself can't be opened any more either, so a
  // code noted down earlier is of no use.
  const hidden = { cardPhoto: '', personPhoto: '', certificateVOList: [], areaInfoVOList: [] }
  expect(await read()).toMatchObject({ name, ended: '合同到期', ...hidden })
  expect((await read()).idCard).toContain('***')
  expect(opens()).toBe(false)
})

test("who was dismissed leaves the teams of his provider's projects, the last one after his work there", () => {
  // Gives the project number of each team in which somebody still is, and "" for a team without a
  // project.
  const teamsOf = (digits: string) =>
    teams
      .filter((one) => !one.dismissed && !!memberOf(one, `im${digits}`))
      .map((one) => marksOfTeam(one).projectNo ?? '')
  const own = teams.find(({ name }) => name.startsWith('锦澜便利第三批'))!
  const ownerOf = () => own.members.find(({ memberRole }) => memberRole === 1)!.accountId
  expect(ownerOf()).toBe('im00')
  // The one who dismisses, 12, takes over the team that 00 owned, as a team must not be left
  // without an owner.
  part(who(phone('00'))!, who(phone('12'))!, '合同到期')
  expect([ownerOf(), memberOf(own, 'im00')]).toEqual(['im12', undefined])

  part(who(phone('02'))!, who(phone('12'))!, '合同到期')
  // Without work under way he leaves all teams of projects at once; only teams without a project
  // may remain.
  expect(new Set(teamsOf('02'))).toEqual(new Set(['']))
  const last = messages.all().at(-1)!
  expect(last.attachment).toEqual({ type: notificationType.teamKick, targetIds: ['im02'] })

  const here = 'XM260018'
  // His work that is still under way in this project; status 20 is open, and 10 is finished.
  const open = () =>
    workOrders.filter(
      (one) => isMember(one, '100001') && one.workStatus === 20 && orderOf(one).projectCode === here,
    )
  part(who(phone('01'))!, who(phone('12'))!, '合同到期')
  expect(new Set(teamsOf('01'))).toContain(here)
  for (const work of open()) {
    // Checked before each piece of work ends: he has to stay until the last one is finished, not
    // just the first.
    expect(teamsOf('01')).toContain(here)
    work.workStatus = 10
    move(orderOf(work), 'workEnds', { work })
  }
  expect(teamsOf('01')).not.toContain(here)
})

test('an engineer who was dismissed finishes what he was sent to, and can look for another provider', async () => {
  // He came by his provider's QR code, which asks nobody for another invitation.
  who('200601')!.code = 'CY8351'
  const number = await taken('200601', ROLES.engineer)
  const { orderCode, workOrderCode } = (await turn('order', {
    site: '木渎影剧院',
    engineer: number,
    helpers: [],
    proven: true,
  })) as { orderCode: string; workOrderCode: string }
  const { id } = workOrders.find((one) => one.workOrderCode === workOrderCode)!
  orderOf(workOrders.get(id)!).acceptOnline = false
  const him = as(number)
  // The link is read once before the dismissal and kept, so that the old link can be tried as well
  // as the answer to a new request.
  const invitation = async () => (await him(subOrderDetail, { id })).inviteUrl
  const before = await invitation()
  const prices = () => outcome(him(quotaOrderDetailV2, { taskNo: orderCode, from: 'app' }))
  expect(await prices()).toBe('done')
  await dismiss('200601')
  expect(await prices()).toBe('refused')
  // No new link is given out, and the one from before leads nowhere.
  expect([await invitation(), (await fetch(before)).status]).toEqual(['', 404])
  const change = { id, orderCode, workDes: '继续', actualVisitTime: Date.now(), operatorId: '200601' }
  // His provider may still change the work and name him as its operator. That must not put him
  // back among the provider's engineers.
  await boss(subOrderModify, { ...change, attendList: [] } as never)
  expect(engineersOf(who(phone('00'))!.supplierId).some((one) => one.id === '200601')).toBe(false)
  expect(await outcome(him(addTempAttend, team('13911112222') as never))).toBe('refused')
  // For insurance he can choose nobody but himself now.
  expect((await him(buyPolicySelect, { keyword: '' } as never)).map((one) => one.id)).toEqual(['200601'])
  // His application counts as incomplete again, so he can apply elsewhere. The code with which he
  // once came is gone; it would tie him to his former provider.
  expect((await him(checkEngineerStatus, { userAccount: number }))!.key).toBe(JOINING.incomplete)
  expect(who('200601')!.code).toBeUndefined()
  expect(await him(personDetail, { userAccount: number })).toMatchObject({ supplierName: '', code: '' })
  // The work that he had begun stays his, although he belongs to no provider any more.
  await him(workordercomplete, { workOrderCode } as never)
  expect(workOrders.get(id)!.workStatus).toBe(10)
  // What an inspector finds wrong there his provider gives to somebody else.
  const { order: mending, work } = orderRectification(orders.get(orderCode)!, '支架松动', '200601')
  // The order for the repair is offered again, and no work is created for him.
  expect([mending.orderStatus, work]).toEqual([ORDER.offered, undefined])
})

test('a temporary engineer leaves all teams at once; what waits on his phone still goes up', async () => {
  const helper = who(phone('09'))!
  // He logs in before he is removed; the calls below use this old token as his phone would.
  const { token, reflushToken } = await logIn('09')
  const { workOrderCode } = (await turn('order', { site: '越溪体育馆', proven: true })) as {
    workOrderCode: string
  }
  const work = workOrders.find((one) => one.workOrderCode === workOrderCode)!
  // Signs him in at the site, so that he is among those present at a piece of work under way when
  // he is removed.
  signIn(work, helper, hereFor(orderOf(work), helper))
  const { inviteUrl } = await as(phone('01'))(subOrderDetail, { id: work.id })
  await boss(deleteTemp, { engineerId: helper.id, delType: 0 })
  expect(
    workOrders.filter(
      (one) => one.workStatus === 20 && one.attendList.some((each) => each.attendId === helper.id),
    ),
  ).toEqual([])
  // He can't look at the work any more, yet the photo and the log below are accepted.
  expect(await outcome(as(phone('09'))(subOrderDetail, { id: work.id }))).toBe('refused')

  // Needs an item that asks for evidence, as a photo is to be handed in for it.
  const item = sopItems.find((one) => one.orderCode === work.orderCode && one.evidence !== '0')!
  const { attachCode } = madeFile('照片.jpg', { svg: '<svg/>' }, { owner: helper.id })
  const photo = { itemId: item.id, attachCode, aiQualityState: false }
  expect(await ask(saveSopResult, photo as never, { token })).toMatchObject({ data: { picCode: attachCode } })
  const answers = { feedbackInfo: '[]', feedbackInfoNew: '{}', detailAddress: '', simplifyAddress: '' }
  const log = { ...answers, workLogStatus: '0', isTriggerOnlineQuality: false }
  expect((await ask(addCustomWorkLog, { workOrderCode, ...log } as never, { token })).data).toBeTruthy()
  // The old login still serves to hand in what was waiting, but it can't be renewed.
  expect((await ask(appReflush, { reflushToken } as never)).status).toBe(99996)

  // The invitation that he still has opens nothing; his number is his own, and he can apply with it.
  const body = new URLSearchParams({ name: '吴大勇', phone: phone('09'), idCard: '320500199203150006' })
  expect((await fetch(inviteUrl, { method: 'POST', body })).status).toBe(404)
  // Logging in anew works, since the number is his own, but only with the role of somebody who has
  // not been taken in.
  expect((await logIn('09')).user.roleList![0]!.roleDistribute).toBe('6')
  const { key } = (await as(phone('09'))(checkEngineerStatus, { userAccount: phone('09') }))!
  expect(key).not.toBe(JOINING.approved)

  // Brought along again, he keeps the name that stands in his papers.
  await as(phone('01'))(addTempAttend, team(phone('09')) as never)
  // The form gave another name for this number; the one already known has to win.
  expect(who(phone('09'))).toMatchObject({ name: '吴大勇', isTemporary: '1' })
})

test('who has closed his account is not brought back by his number', async () => {
  await as(phone('06'))(cancelAccount)
  // Adding a helper by his number would otherwise open the closed account again.
  await expect(as(phone('01'))(addTempAttend, team(phone('06')) as never)).rejects.toThrow('已注销')
  // The record itself stays, marked as closed and without a provider.
  expect(who(phone('06'))).toMatchObject({ closed: true, supplierId: '' })
})

test("a warehouse goes to who has dismissed its manager, and to another administrator with the manager's account", async () => {
  const houses = async (digits: string) =>
    (
      await as(phone(digits), '0')(getAppWarehouseList, {
        ...page,
        keyword: '',
        stateList: [],
        isAll: '1',
      } as never)
    ).total
  part(who(phone('11'))!, who(phone('00'))!, '合同到期')
  // All three warehouses move from 11 to 00, who dismissed him.
  expect([await houses('11'), await houses('00')]).toEqual([0, 3])
  // Finishes the open work of 00, which would keep him from closing his account. Entries without a
  // `workStatus` are passed over.
  for (const one of [...settlements.all(), ...workOrders.filter(({ operatorId }) => operatorId === '100000')])
    if ('workStatus' in one) one.workStatus = 10
  await boss(cancelAccount)
  // Nobody dismissed 00, so the warehouses go to 12, another administrator of the same provider.
  expect(await houses('12')).toBe(3)
  // He is the last one now, with settlements and contracts that wait.
  for (const one of workOrders.filter(({ operatorId }) => operatorId === '100012')) one.workStatus = 10
  // The reasons against leaving come one after the other: settlements first, then contracts. Each
  // is cleared away to reach the next, and with both gone the account can be closed.
  await expect(as(phone('12'), '0')(cancelAccount)).rejects.toThrow('结算单')
  settlements.clear()
  await expect(as(phone('12'), '0')(cancelAccount)).rejects.toThrow('合同')
  contracts.clear()
  await as(phone('12'), '0')(cancelAccount)
})

test('who helps one provider out is taken in by nobody but the one to which he applies', async () => {
  const helper = who(phone('09'))!
  // Lets the helper apply to the provider of 05, where his application is waiting.
  Object.assign(detailOf(helper.id), {
    appliedTo: who(phone('05'))!.supplierId,
    auditingStatus: REVIEW.waiting,
  })
  // For 00 this application does not exist, so he can't use it to make the helper an administrator
  // of his own.
  await expect(taken(helper.id, ROLES.admin)).rejects.toThrow('申请不存在')
  expect(helper.roleList).toMatchObject([ROLES.temporary])
})

test('a project whose manager leaves before it begins needs another one', async () => {
  const made = (await turn('step', { step: 'newProject', record: 'XM260041' })) as { networkNo: string }
  const project = childProjects.get(made.networkNo)!
  // The steps build on one another: the provider gets the project, it is signed for, and only then
  // is 11 appointed as its manager.
  give(project, who(phone('00'))!.supplierId)
  signForProject(project)
  appointManager(project, '100011')
  part(who(phone('11'))!, who(phone('00'))!, '合同到期')
  // The project goes back to the step at which a manager is appointed, rather than keeping one who
  // has left.
  expect(flowOf(project)).toBe(FLOW.toAppoint)
})

test('an account with money in it stays until the money is out', async () => {
  const alone = as(phone('05'))
  const { id } = who(phone('05'))!
  const leave = () => alone(cancelAccount)
  // Ends his work first, so that the money in the wallet is the reason that comes up.
  for (const one of workOrders.filter(({ operatorId }) => operatorId === id)) one.workStatus = 10
  await expect(leave()).rejects.toThrow('钱包里还有')
  // An amount with a withdrawal counts as paid out, which empties the wallet.
  for (const one of amountsOf(id)) one.withdrawalId = 'out'
  await expect(leave()).rejects.toThrow('服务单没有结束')
  for (const one of orders.filter(({ supplierId }) => supplierId === '80010005')) one.orderStatus = 120
  // A deposit holds the account as soon as it is paid in, even before anybody has judged the
  // receipt.
  payDeposit(id, receipt(id, '转账回单'))
  await expect(leave()).rejects.toThrow('保证金')
  // The first judgement accepts the payment, the second one below the refund. Merely asking for
  // the refund is not enough to leave.
  judgeDeposit(id)
  askRefund(id)
  await expect(leave()).rejects.toThrow('保证金')
  judgeDeposit(id)
  await leave()
  // His bank card is forgotten together with the account.
  expect((await alone(walletDetail)).bankCardNo).toBe('')
})

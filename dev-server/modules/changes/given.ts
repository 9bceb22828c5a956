/*
 * Keeps the price changes that the maker gives to a provider and leads them from offer to effect.
 * `give` stores an open change and tells the provider's administrators. Their consent settles a
 * small one at once, while a large one waits for proof pictures and then for the maker's
 * judgement. Order prices move only in `settle`. The state lives in the `givenChanges` collection,
 * which the provider's list reads too.
 */
import { procjectChangeUpload, supplierConfirm } from '../../../src/api/changes'
import { APPROVAL, PROVEN_FROM, type AmountChange, type Approval } from '../../../src/api/records/change'
import { SCENE } from '../../../src/api/records/notice'
import { TASK } from '../../../src/api/records/order'
import { ORDER, RUNNING } from '../../../src/api/records/states'
import { plus } from '../../../src/lib/decimal'
import { DAY } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { on, refuse } from '../../on'
import { seed, makerSteps } from '../../scenarios'
import { collection } from '../../store'
import { leadsProvider, who, type Role, type User } from '../../who'
import { entryOf, madeFile, storedFiles } from '../files'
import { messages, tellOf } from '../notices/messages'
import { changeCost, priceOf } from '../orders/costs'
import { nextCode, orders, projects, siteOf, sites, type Order } from '../orders/model'
import { whenMoved } from '../orders/moves'
import { administratorsOf, providers } from '../people/record'

const step = makerSteps('变更与问题反馈')

/** A change of the prices of a project's orders, made by the maker. It is valid after the provider has agreed. */
export interface Given {
  changeNo: string
  projectCode: string
  supplierId: string
  time: number
  /** `before`: the price of the site when the provider agreed; until then `beforeOf` computes it. */
  sites: { networkNo: string; before: number; orders: { orderCode: string; by: number }[] }[]
  approval: Approval
  /**
   * Kept apart from `approval`, which stays as it was on withdrawal, so a check of the state has
   * to look at both.
   */
  withdrawn: boolean
  /** The provider's comment. */
  reason: string
  proofs: string[]
  /**
   * Ids of the users who opened the change. The maker's later decisions empty it, which makes the
   * change unread again for everybody.
   */
  read: string[]
}
export const givenChanges = collection<Given>('givenChanges', 'changeNo')

const sum = (values: number[]) => values.reduce(plus, 0)
export const changedSumOf = ({ sites: changed }: Pick<Given, 'sites'>): number =>
  sum(changed.flatMap((site) => site.orders.map(({ by }) => by)))

/** Each store of a chain is a project of its own, so the change is shown for the store, not for its orders. */
const ofStores = (one: Given) => one.sites.some((site) => site.orders.some(isStore))
const isStore = ({ orderCode }: { orderCode: string }) => orders.get(orderCode)?.taskType === TASK.project

/**
 * Open here means not settled: changes that wait for proof or for its judgement count as well.
 */
const isOpenChange = ({ approval, withdrawn }: Given) => !withdrawn && approval !== APPROVAL.agreed

/**
 * The present price of a site's orders. It may differ from the one at the start, if other changes were agreed to
 * meanwhile.
 */
const beforeOf = (one: Given, { before, orders: changed }: Given['sites'][0]): number =>
  isOpenChange(one) ? sum(changed.map(({ orderCode }) => priceOf(orders.get(orderCode)!))) : before

/** Removes cancelled orders from open changes. */
whenMoved(['cancel', 'reject', 'decline'], ({ order: { orderCode } }) => {
  for (const one of givenChanges.filter(isOpenChange)) {
    // A site without orders is dropped as a whole, because `givenFor` relies on a first order in
    // each site. If no order is left at all, the change is withdrawn but keeps its old sites, so
    // it can still be shown.
    const rest = one.sites
      .map((site) => ({ ...site, orders: site.orders.filter((order) => order.orderCode !== orderCode) }))
      .filter((site) => site.orders.length)
    if (sum(rest.map((site) => site.orders.length)) === sum(one.sites.map((site) => site.orders.length)))
      continue
    if (rest.length) one.sites = rest
    else withdraw(one)
  }
})

function withdraw(one: Given): void {
  // This has to come before `withdrawn` is set: once the change isn't open, `beforeOf` returns the
  // stored `before`, which is still 0.
  for (const site of one.sites) site.before = beforeOf(one, site)
  one.withdrawn = true
  one.read = []
  tellProvider(one, '项目变更', `${projectNameOf(one)}的变更已撤回`)
}

/**
 * The amount applies to each order, not to all together: two orders with 300 make a change of 600.
 * There must be at least one order, and all must belong to the project and provider of the first,
 * whose codes the change takes.
 */
export function give(some: Order[], by: number): Given {
  const [first] = some
  const places = [...new Set(some.map(({ networkNo }) => networkNo))]
  const one = givenChanges.add({
    changeNo: nextCode('BG'),
    projectCode: first!.projectCode,
    supplierId: first!.supplierId,
    time: now(),
    sites: places.map((networkNo) => {
      const here = some.filter((order) => order.networkNo === networkNo)
      return {
        networkNo,
        before: 0,
        orders: here.map(({ orderCode }) => ({ orderCode, by })),
      }
    }),
    approval: APPROVAL.open,
    withdrawn: false,
    reason: '',
    proofs: [],
    read: [],
  })
  tellProvider(one, '项目变更确认', `${projectNameOf(one)}的金额有变更，请确认。`)
  return one
}

const tellProvider = ({ supplierId, changeNo }: Given, title: string, content: string) =>
  tellOf(
    administratorsOf(supplierId).map(({ id }) => id),
    'givenChange',
    changeNo,
    title,
    content,
  )

export const projectNameOf = ({ projectCode }: Given) => projects.get(projectCode)?.projectName ?? ''

/** Applies the change to the orders' prices. */
function settle(one: Given): void {
  // The old price is fixed first, while the change still counts as open and the orders are
  // unchanged. With a price of 100 and a change of 50, reading it after `changeCost` would give
  // 150 and show 200 as the new price.
  for (const site of one.sites) site.before = beforeOf(one, site)
  one.approval = APPROVAL.agreed
  for (const { orderCode, by } of one.sites.flatMap((site) => site.orders))
    changeCost(orders.get(orderCode)!, by, one.reason || '项目变更')
}

/** The change with this number, if the user is responsible for the provider's finances. */
function changeFor(user: User, role: Role, changeNo: unknown): Given | undefined {
  const one = givenChanges.get(String(changeNo ?? ''))
  if (one && (one.supplierId !== user.supplierId || !leadsProvider(user, role))) refuse('无权查看该变更')
  return one
}

/**
 * Builds the detail view of a change and marks it as read for this user. A user without access is
 * refused before that, and an unknown number gives undefined.
 */
export function givenFor(user: User, role: Role, changeNo: unknown): AmountChange | undefined {
  const one = changeFor(user, role, changeNo)
  if (!one) return undefined
  if (!one.read.includes(user.id)) one.read.push(user.id)
  const manager = projects.get(one.projectCode)?.manager
  const stores = ofStores(one)
  return {
    changeIncomeNo: one.changeNo,
    projectName: projectNameOf(one),
    changeRemark: '',
    costMoney: changedSumOf(one),
    changeStateName: stateOf(one),
    ...(one.withdrawn && { changeStage: 'cancel' }),
    supplierApproval: one.approval,
    chainParkFlag: stores ? '1' : '0',
    reason: one.reason,
    returnReason: '',
    networkLists: one.sites.map((site) => {
      const { networkNo, orders: changed } = site
      const before = beforeOf(one, site)
      const by = sum(changed.map((order) => order.by))
      // The change is split by kind of order: with 300 each on a maintenance order and another
      // one, `by` is 600, the warranty part 300 and the delivery part the remaining 300.
      const warranty = sum(
        changed
          .filter(({ orderCode }) => orders.get(orderCode)?.taskType === TASK.maintain)
          .map((order) => order.by),
      )
      // After consent `before` is the price fixed by `settle`, so the old and new amounts stay as
      // agreed even if the orders' prices change again.
      return {
        changeNo: one.changeNo,
        changeOrderNo: changed[0]!.orderCode,
        changeContent: '',
        attachCodes: '',
        facilitatorName: providers.get(one.supplierId)?.supplierName ?? '',
        networkName: sites.get(networkNo)?.networkName ?? '',
        beforeChangeMoney: before,
        costAmount: by,
        afterChangeMoney: plus(before, by),
        totalChangeWarrantyAmount: warranty,
        totalChangeDeliveryAmount: plus(by, -warranty),
        changeOrderLists: changed
          .filter((order) => !isStore(order))
          .map(({ orderCode, by: costMoney }) => ({ changeOrderNo: orderCode, costMoney })),
      }
    }),
    supplierBackFileList: one.proofs.map((code) => {
      const { fileId, url, fileName } = entryOf(storedFiles.get(code)!)
      return { fileId, url, fileName }
    }),
    projectManagerName: manager?.name,
    projectManagerTel: manager?.phone,
  }
}

/**
 * Two approvals share the name 待审核 and two share 审核中, so the name alone doesn't tell the state;
 * the number goes along as `supplierApproval`.
 */
const NAMES = { 0: '待审核', 1: '已通过', 2: '审核中', 3: '待审核', 4: '审核中' } as const
export const stateOf = ({ withdrawn, approval }: Given): string => (withdrawn ? '已撤回' : NAMES[approval])

on(supplierConfirm, ({ data, user, role }) => {
  const one = changeFor(user, role, data.changeNo) ?? refuse('变更单不存在')
  if (one.withdrawn) refuse('该变更已撤回')
  if (one.approval !== APPROVAL.open) refuse('该变更已确认')
  // Stored before `settle`, which passes it on as the reason for the new cost.
  one.reason = data.reason
  // The sum over all orders decides, not the single amount: four orders with 260.5 count as 1042.
  // A sum equal to the limit needs proof too.
  if (changedSumOf(one) >= PROVEN_FROM) one.approval = APPROVAL.toProve
  else settle(one)
  return JSON.stringify({ data: { confirmFlag: true } })
})

const MOST_PROOFS = 9

on(procjectChangeUpload, ({ data, user, role }) => {
  const one = changeFor(user, role, data.changeNo) ?? refuse('变更单不存在')
  if (one.withdrawn || one.approval !== APPROVAL.toProve) refuse('该变更不需要回传资料')
  if (!data.fileIdList.length) refuse('请上传变更证明资料!')
  if (data.fileIdList.length > MOST_PROOFS) refuse(`最多上传${MOST_PROOFS}张图片`)
  // Accepts the user's own files and those already attached. So after a return a colleague can
  // send earlier pictures again together with his own.
  const known = (code: string) => {
    const file = storedFiles.get(code)
    return !!file && (file.owner === user.id || one.proofs.includes(code))
  }
  if (!data.fileIdList.every(known)) refuse('图片不存在，请重新上传')
  // Replaces the whole list; a picture that isn't sent again is no longer a proof.
  one.proofs = data.fileIdList
  one.approval = APPROVAL.proved
})

const ofProvider = (order: Order) => !!order.supplierId && RUNNING.includes(order.orderStatus)

step('giveChange', {
  title: '变更项目金额',
  records: () =>
    orders
      .filter((order) => ofProvider(order) && order.orderStatus !== ORDER.offered)
      .map((order) => ({ id: order.orderCode, title: `${order.orderCode} ${siteOf(order).networkName}` })),
  ways: [
    { title: '增加 300 元', more: { by: 300 } },
    { title: '增加 6000 元', more: { by: 6000 } },
    { title: '减少 100 元', more: { by: -100 } },
  ],
  run: (id, { by = 300 }: { by?: number }) => give([orders.get(id)!], by).changeNo,
})

step('judgeChange', {
  title: '处理已发出的项目变更',
  records: () =>
    givenChanges
      .filter((one) => !one.withdrawn && one.approval !== APPROVAL.agreed)
      .map((one) => ({ id: one.changeNo, title: `${one.changeNo} ${stateOf(one)} ${changedSumOf(one)}元` })),
  ways: [
    { title: '通过证明资料', more: { way: 'approve' } },
    { title: '退回证明资料', more: { way: 'return' } },
    { title: '撤回变更', more: { way: 'withdraw' } },
  ],
  run(id, { way = 'approve' }: { way?: 'approve' | 'return' | 'withdraw' }) {
    const one = givenChanges.get(id)!
    // Approving and returning need the proofs, a withdrawal doesn't. It also ends early, because
    // `withdraw` empties `read` and tells the provider itself.
    if (way !== 'withdraw' && one.approval !== APPROVAL.proved) refuse('服务商还没有回传资料')
    if (way === 'withdraw') return withdraw(one)
    if (way === 'approve') settle(one)
    else one.approval = APPROVAL.toProve
    one.read = []
    const said = way === 'approve' ? '的变更已生效' : '的证明资料被退回，请重新上传'
    tellProvider(one, '项目变更', projectNameOf(one) + said)
  },
})

/** A change in each state. */
seed('givenChanges', ['workorders', 'costs', 'childProjects'], () => {
  const { id, supplierId } = who('13900000000')!
  const own = orders.filter((order) => order.supplierId === supplierId && order.orderStatus === ORDER.working)
  const [a, b, c, d] = own.filter(({ taskType }) => taskType !== TASK.project)
  const store = own.find(({ taskType }) => taskType === TASK.project)
  // Runs with the clock set back, so `give` stores a time that many days ago.
  const ago = <T>(days: number, run: () => T) => at(now() - days * DAY, run)
  const together = own.filter((one) => one.projectCode === a!.projectCode && one.taskType !== TASK.project)
  ago(1, () => give(together.slice(0, 4), 260.5))
  // The state is set directly, without the provider's consent and its checks. `b` also gets the
  // agreed 120 below, which the start price of this open change then includes.
  ago(2, () => (give([b!], 6000).approval = APPROVAL.toProve))
  if (store) ago(3, () => give([store], -150))
  ago(4, () => {
    const one = give([c!], 5200)
    const proof = {
      picture: { scene: 'cabinet', title: '新增设备', line: siteOf(c!).networkName, hue: 30, taken: true },
    } as const
    const { attachCode } = madeFile('新增设备安装现场.jpg', proof)
    Object.assign(one, { approval: APPROVAL.proved, proofs: [attachCode], read: [id] })
  })
  ago(5, () => withdraw(give([d!], 80)))
  ago(8, () => {
    const one = give([b!], 120)
    one.read.push(id)
    settle(one)
  })
  // The old notices about these changes are marked as read.
  const scenes: number[] = [SCENE.givenChange, SCENE.changeToCheck, SCENE.askedChange]
  for (const message of messages.filter(({ scene }) => scenes.includes(scene))) message.readFlag = '1'
})

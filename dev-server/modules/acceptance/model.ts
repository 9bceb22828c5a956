/** The records of what is submitted for the acceptance of orders. */
import type { AcceptanceVersions } from '../../../src/api/records/acceptance'
import { TASK } from '../../../src/api/records/order'
import { refuse, type Call } from '../../on'
import { collection } from '../../store'
import { users, type User } from '../../who'
import { keepers, storedFiles } from '../files'
import { isOpen, orders, stateName, type Order } from '../orders/model'
import { administers, isMember, orderFor, workOrdersOf } from '../workorders/model'
import { planOf, type ItemPlan } from './plans'

export interface Item extends ItemPlan {
  /** File codes. */
  files: string[]
  description: string
}

/** The files that were submitted for an order's acceptance. */
export interface Acceptance extends AcceptanceVersions {
  id: string
  items: Item[]
  /** The codes of files that belong to no item. */
  attachments: string[]
}

const acceptances = collection<Acceptance>('acceptances')

const blank = (plan: ItemPlan): Item => ({ ...plan, files: [], description: '' })

const fresh = (order: Order, plan = planOf(order.taskType)): Acceptance => ({
  id: order.orderCode,
  items: plan.map(blank),
  attachments: [],
  templateVersion: 1,
  fileVersion: 0,
})

/**
 * The acceptance of an order, for reading. It is only stored when something is submitted; most orders just have their
 * template.
 */
export const acceptanceOf = (order: Order): Acceptance => acceptances.get(order.orderCode) ?? fresh(order)
const kept = (order: Order): Acceptance => acceptances.get(order.orderCode) ?? acceptances.add(fresh(order))

export const itemId = ({ id }: Acceptance, { template }: ItemPlan) => `${id}-${template}`

/** The items are filled in by the bill on the phone, so they take no texts. */
export const byBill = ({ taskType }: Order) => taskType === TASK.rectify

/** Changes what an order requires. Files that were submitted for an item stay there. */
export function changeTemplate(order: Order, plan: ItemPlan[]): void {
  const record = kept(order)
  const before = new Map(record.items.map((one) => [one.template, one]))
  record.items = plan.map(({ template, name, required, contentType, isElectronic }) => ({
    files: [],
    description: '',
    ...before.get(template),
    template,
    name,
    required,
    contentType,
    isElectronic,
  }))
  record.templateVersion += 1
}

export const isFilled = ({ contentType, files, description }: Item) =>
  contentType === 2 ? !!description.trim() : files.length > 0

/** Checks that the acceptance of an order can still be changed. */
export function orderToFill({ user, role }: Pick<Call, 'user' | 'role'>, orderCode: unknown): Order {
  const order = orderFor(user, orderCode, role)
  return isOpen(order) ? order : refuse(`订单${stateName(order)}，不能再修改验收资料`)
}

export interface Filled {
  items: { id: string; files: string[]; description: string }[]
  attachments: string[]
}

/**
 * Stores all items at once. A request that is based on an outdated version is refused, since it would undo the changes
 * of others.
 */
export function fill(
  order: Order,
  { items, attachments }: Filled,
  seen: Partial<AcceptanceVersions>,
  user: User,
) {
  const record = kept(order)
  const isOld = (name: keyof AcceptanceVersions) => seen[name] !== undefined && seen[name] < record[name]
  if (isOld('templateVersion') || isOld('fileVersion')) refuse('验收资料已被他人更新，请核对后再提交')
  const known = new Set([...record.items.flatMap(({ files }) => files), ...record.attachments])
  const check = (code: string) => {
    const file = storedFiles.get(code)
    const own = !!file && (known.has(code) || !file.keeper || !!keepers.get(file.keeper)?.(file, user.id))
    if (!own) refuse('文件不存在，请重新上传')
  }
  items.forEach(({ files }) => files.forEach(check))
  attachments.forEach(check)

  for (const { id, files, description } of items) {
    const item = record.items.find((one) => itemId(record, one) === id)
    if (!item) continue
    // The pages of the bill can't be uploaded; they come from signing it.
    if (!item.isElectronic) item.files = [...new Set(files)]
    item.description = description
  }
  record.attachments = [...new Set(attachments)]
  record.fileVersion += 1
}

/** Replaces the pages of the signed bill. */
export function putBill(order: Order, pages: string[]): void {
  const record = kept(order)
  const item = record.items.find(({ isElectronic }) => isElectronic)
  if (!item) refuse('该订单不使用电子验收单')
  item.files = pages
  record.fileVersion += 1
}

// ---- Pages and signatures of a bill are only for people who work on the order ----

const papers = collection<{ id: string; orderCode: string }>('billPapers')
export const BILL = 'bill'
/** A signature may be used for several orders, so it belongs to each of them. */
export function belongsTo(attachCode: string, { orderCode }: Order): void {
  papers.add({ id: `${attachCode} ${orderCode}`, orderCode })
  const file = storedFiles.get(attachCode)
  if (file) Object.assign(file, { keeper: BILL, guarded: true })
}

keepers.set(
  BILL,
  ({ attachCode, owner }, userId) =>
    owner === userId ||
    papers.filter(({ id }) => id.startsWith(attachCode)).some(({ orderCode }) => isOf(orderCode, userId)),
)
const isOf = (orderCode: string, userId: string) => {
  const order = orders.get(orderCode)
  return !!order && isOfOrder(order, userId)
}

const isOfOrder = (order: Order, userId: string) =>
  workOrdersOf(order.orderCode).some((work) => isMember(work, userId)) ||
  administers(order, users.get(userId)!)

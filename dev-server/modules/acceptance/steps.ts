/** The actions of the maker's staff for the acceptance of orders, on the page `/dev`. */
import { refuse } from '../../on'
import { makerSteps } from '../../scenarios'
import { users } from '../../who'
import { storeFile } from '../files'
import { isOpen, orders, siteOf, type Order } from '../orders/model'
import { workOrdersOf } from '../workorders/model'
import { billFor, sign, submit } from './bills'
import { acceptanceOf, BILL, belongsTo, changeTemplate } from './model'
import { everyKind, type ItemPlan } from './plans'
import { strokes } from './strokes'

const step = makerSteps('验收')

const line = (order: Order) => ({
  id: order.orderCode,
  title: `${order.orderCode} ${siteOf(order).networkName}`,
})
/**
 * Orders that are open and already have a provider, the last of the collection first.
 */
const open = () => orders.filter((order) => isOpen(order) && !!order.supplierId).reverse()

/**
 * The changes that can be made to a template, by the name that is sent as the way. Each takes the
 * present items and returns a new list, without altering the old one.
 */
const CHANGES: Record<string, { title: string; change: (plan: ItemPlan[]) => ItemPlan[] }> = {
  add: {
    title: '加一项必填照片',
    // The length before the addition serves as the number: a plan of 4 items gets the template
    // more4. Removal takes the last item, so a later addition can use its number again without a
    // clash.
    change: (plan) => [
      ...plan,
      {
        template: `more${plan.length}`,
        name: `补充照片${plan.length}`,
        required: true,
        contentType: 1,
        isElectronic: false,
      },
    ],
  },
  remove: { title: '去掉最后一项', change: (plan) => plan.slice(0, Math.max(1, plan.length - 1)) },
  require: { title: '全部必填', change: (plan) => plan.map((one) => ({ ...one, required: true })) },
  every: { title: '每种各一项', change: () => everyKind },
}

step('changeTemplate', {
  title: '修改验收资料模板',
  records: () => open().map(line),
  ways: Object.entries(CHANGES).map(([way, { title }]) => ({ title, more: { way } })),
  // Without a way, a required photo is added. An unknown way is refused before the template is
  // touched.
  run: (id, { way = 'add' }: { way?: string }) => {
    const order = orders.get(id)!
    const { change } = CHANGES[way] ?? refuse(`没有名为 ${way} 的修改`)
    changeTemplate(order, change(acceptanceOf(order).items))
  },
})

/** Signs the bill for both sides and submits it. */
export async function signBill(orderCode: string): Promise<void> {
  const order = orders.get(orderCode)!
  // The operator of the first work order signs for the provider's side, so the order needs at
  // least one work order. The step below lists only such orders.
  const engineer = users.get(workOrdersOf(orderCode)[0]?.operatorId)!
  const drawn = async (name: string) => {
    const bytes = await strokes(name)
    const { attachCode } = storeFile({ name: `${name}签名.png`, bytes, owner: engineer.id, keeper: BILL })
    belongsTo(attachCode, order)
    return attachCode
  }
  const { contact, contactTel } = siteOf(order)
  const [engineerSign, userSign] = [await drawn(engineer.name), await drawn(contact)]
  // The identity function keeps file codes as they are in the content. Only the list of items is
  // taken from it, and goes back unchanged with the submission.
  const { itemList } = JSON.parse(billFor(order, (code) => code).content) as { itemList: unknown }
  sign(order, userSign)
  const sent = { endUserContact: contact, endUserPhone: contactTel, engineerSign, userSign }
  // Comes last, as it sends the codes of both signatures, which have to be stored and tied to the
  // order by then.
  await submit(order, { ...sent, content: JSON.stringify(itemList) }, engineer)
}

step('signBill', {
  title: '双方签署电子验收单',
  // Offers only orders whose template has an electronic item and which have a work order, whose
  // operator signBill needs.
  records: () =>
    open()
      .filter((order) => acceptanceOf(order).items.some((item) => item.isElectronic))
      .filter((order) => workOrdersOf(order.orderCode).length > 0)
      .map(line),
  run: signBill,
})

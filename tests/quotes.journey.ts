/*
 * Prices one order from two phones at once and another from an empty quotation, and checks the
 * totals by calculation. Saving happens on two levels: a row is first saved into the quotation on
 * the phone, and the quotation is then saved to the server, both with a button of the same name.
 * Between the two the work is only a draft, which has to outlive a restart, take in the
 * colleague's changes, and go when it is given up.
 */
import { expect } from 'vitest'
import { createAuotaOrder } from '../src/api/quotes'
import { journey } from './journey'
import type { Phone } from './phone'

const DETAILS = 'pages/page/suborder/serviceManagement/serviceManagementDetails'

/** Chooses in a field that opens a list. */
async function choose(phone: Phone, field: string, option: string) {
  // More than one visible field can bear the label, so the last one is taken.
  await phone.page.getByLabel(field, { exact: true }).filter({ visible: true }).last().tap()
  await phone.page.getByRole('option', { name: option }).tap()
}
/** Reads a sum as it is written: "¥1,156.60". */
const sumIn = (text: string) => Number(text.replace(/[^\d.]/g, ''))
/**
 * The sum must be the only number in the text, because everything but digits and dots is dropped:
 * "¥1,156.60" becomes 1156.6.
 */
const total = async (phone: Phone) =>
  sumIn(await phone.page.getByText('项目总价').filter({ visible: true }).innerText())
const row = (phone: Phone, name: string) =>
  phone.page.locator('.quoted-row').filter({ visible: true, hasText: name })

journey(
  'two people price an order at once, and nothing is lost or doubled; another order is priced from nothing',
  async ({ phone: office, another, server }) => {
    const ask = async (site: string, how = {}) => {
      const { orderCode } = await server.order(site)
      await server.turn('step', { step: 'askQuotation', record: orderCode, ...how })
    }
    await ask('望湖书店')
    await office.logIn('00')
    // Begins at the tab of service orders, so the office has to be on a first page.
    const openOrder = async (site: string) => {
      await office.tap('服务单')
      await office.tap(new RegExp(site))
      await office.tap('任务清单')
      await office.tap(/^服务报价/)
    }
    await openOrder('望湖书店')
    await office.sees('超五类网线')
    const proposed = await total(office)
    await office.tap('保存')
    await office.sees('保存成功')
    await office.isAt(DETAILS)

    // From the catalogue for one solution, by hand for another.
    await office.tap(/^服务报价/)
    await office.tap('添加材料')
    await office.tap('镀锌钢管')
    await choose(office, '品牌', '联河')
    await choose(office, '规格', 'φ20×1.5')
    await office.type('请输入单价', '1.004')
    // The comma makes this no valid number, and the row must be refused instead of being read as
    // 125 or 12.5.
    await office.type('请输入数量', '12,5')
    await office.tap('保存')
    await office.sees('请完善信息')
    await office.type('请输入数量', '1')
    await office.tap('保存')
    await office.tap('社区小店方案')
    await office.tap('添加报价')
    await office.tap('自定义')
    for (const [field, text] of Object.entries({ 名称: '电梯保护', 品牌: '自有', 规格: '木板', 单位: '次' }))
      await office.type(`请输入${field}`, text)
    await office.type('请输入单价', '150')
    await office.type('请输入数量', '2')
    await office.tap('保存')
    await office.isAt('pages/page/suborder/projectQuotation/projectQuotationNew')
    await office.sees('电梯保护')
    // The added rows are in the draft but not yet saved to the server, so they have to survive
    // this start.
    await office.start()

    const engineer = await another()
    await engineer.logIn('01')
    await engineer.tap('工单')
    await engineer.tap(/望湖书店/)
    await engineer.tap('任务清单')
    await engineer.tap(/^服务报价/)
    await row(engineer, '六类网线').first().tap()
    // Read before the row is changed, since this sum has to be taken off the expected total.
    const before = sumIn(await row(engineer, '六类网线').locator('b').first().innerText())
    await engineer.type('请输入单价', '100')
    await engineer.type('请输入数量', '3')
    await engineer.tap('保存')
    // The first press saves the row, the second the whole quotation.
    await engineer.tap('保存')
    await engineer.sees('保存成功')

    await openOrder('望湖书店')
    await office.sees('电梯保护')
    await office.tap('保存')
    await office.sees('保存成功')
    await office.isAt(DETAILS)
    await office.tap(/^服务报价/)
    // The proposal plus 1 for the pipe, 150 × 2 = 300 for the lift and 100 × 3 = 300 for the
    // engineer's cable, less what that cable cost before. A lost or doubled row would shift the
    // total.
    await expect.poll(() => total(office)).toBeCloseTo(proposed + 1 + 300 + 300 - before, 2)

    // He changes a price, leaves without saving, and thinks better of it.
    const saved = await total(office)
    await row(office, '六类网线').first().tap()
    await office.type('请输入单价', '900')
    // Saves the row only. The server keeps the old price, which is why giving up the draft can
    // bring the old total back.
    await office.tap('保存')
    await expect.poll(() => total(office)).not.toBe(saved)
    await office.back()
    await office.isAt(DETAILS)
    await office.tap(/^服务报价/)
    await office.sees('上次的修改还没有保存')
    for (let tap = 0; tap < 2; tap++) await office.tap('放弃修改')
    await expect.poll(() => total(office)).toBe(saved)

    // The first version, from nothing; the answer gets lost.
    await ask('听雨茶馆', { version: '1' })
    await office.tap(/请为听雨茶馆的服务单报价/)
    await office.tap('保存')
    await office.sees('请至少添加一条人工报价')
    await office.tap('添加人工')
    await office.tap('摄像机安装')
    await choose(office, '省', '上海市')
    await choose(office, '市', '上海市')
    await office.type('请输入单价', '500')
    await office.type('请输入数量', '2')
    await office.tap('保存')
    await office.tap('选择利润率')
    await office.type('请输入利润率', '10')
    await office.tap('保存')
    await office.tap('选择开票税率')
    await office.tap('6%-技术服务费')
    await office.tap('保存')
    // The labour is 500 × 2 = 1,000 and the profit of 10% adds 100. The remaining 56.60 equals
    // 1,000 × 6 / 106, so the 6% is not simply added on top of 1,100, which would give 1,166.
    await office.sees('¥1,156.60')
    await office.losesAnswer(createAuotaOrder)
    await office.tap('保存')
    await office.sees('访问失败')
    // The server may already have the quotation from the first press, and the repeated one must
    // still end in success.
    await office.tap('保存')
    await office.sees('保存成功')
    await office.tap('常用工具')
    await office.tap('项目报价')
    await office.sees('¥1,156.60')
  },
  240,
)

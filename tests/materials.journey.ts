/*
 * Follows products from a warehouse to a site and through the stock-take, with the engineer on one
 * phone and the office on another. Each hands the task to the other, so their steps alternate, and
 * server.turn raises the tasks that neither can raise from the app. Sums are checked on the way:
 * pieces collected, stock left, products reported. Lost answers and a failed upload are put in
 * where a repeat could count something twice or lose it.
 */
import { expect } from 'vitest'
import { submitAllocation, submitCollection } from '../src/api/materials'
import { journey } from './journey'
import type { Phone } from './phone'

/**
 * Taps the consent without looking whether it is asked for, so it suits the first photo on a
 * phone; here each phone adds one.
 */
async function addPhoto(phone: Phone) {
  await phone.fillAlbum(1)
  await phone.tap('0/50')
  await phone.tap('从手机相册选择')
  await phone.tap('同意')
}

const setCount = (phone: Phone, what: string, count: number) =>
  phone.page.getByRole('spinbutton', { name: what }).filter({ visible: true }).fill(String(count))

journey(
  'a collection is sent back, corrected and approved once; its products travel on, and what is left is counted',
  async ({ phone, another, server }) => {
    const site = '望湖书店'
    const { orderCode } = await server.order(site, { proven: true })
    // Always about this order. The audits further down go by the feedback's id and therefore call
    // server.turn themselves.
    const step = (name: string, more = {}) => server.turn('step', { step: name, record: orderCode, ...more })
    await step('askCollection')
    const labels = (await (await fetch(`${server.url}/dev/labels.json`)).json()) as {
      heading: string
      labels: { text: string }[]
    }[]
    const [first, second] = labels.find(({ heading }) => heading === '仓库里的产品')!.labels
    const openTask = async () => {
      await phone.tap('工单')
      // Not the notice, which leads to the collection by itself.
      await phone.tap(new RegExp(`网点名称：${site}`))
      await phone.tap('任务清单')
      await phone.tap(/^物资领用/)
    }

    await phone.logIn('01')
    await openTask()
    await phone.tap('手动添加')
    for (const model of ['LT-C422', 'LT-C424', 'LT-C426']) await phone.tap(new RegExp(model))
    await phone.tap('确定')
    await setCount(phone, 'LT-C422的领用数量', 2)
    await setCount(phone, 'LT-C424的领用数量', 1)
    await setCount(phone, 'LT-C426的领用数量', 3)
    // The first label is scanned twice and must count once. With 2 + 1 + 3 pieces entered by hand,
    // the two different labels make 8, not 9.
    for (const [index, label] of [first!, first!, second!].entries()) {
      await phone.holdUp(label.text)
      await phone.tap('扫码添加')
      // Only the first scan asks for the camera.
      if (!index) await phone.tap('同意')
      await phone.isAt('pages/page/suborder/serviceManagement/scanCodeGoods')
      await phone.isAt('pages/page/suborder/materialManage/useDetails')
    }
    await phone.sees('共领用 8 件')
    await phone.start()
    await openTask()
    // The numbers were not handed in yet, so the phone itself must have kept them.
    await phone.sees('共领用 8 件')
    await phone.losesAnswer(submitCollection)
    await phone.tap('提交')
    await phone.sees('访问失败')
    await phone.tap('提交')
    await phone.sees('反馈成功')

    const office = await another()
    await office.logIn('11')
    await office.putOffPhoto()
    await office.tap('工作台')
    await office.tap(/项目物资管理$/)
    await office.tap(/托管仓库任务总览/)
    const main = office.page.locator('.list-card').filter({ visible: true, hasText: '云栖里项目中心仓' })
    const stock = async () => Number(/最新库存数量：(\d+)/.exec(await main.innerText())![1])
    // Read before the approval, as the measure for the stock afterwards.
    const before = await stock()
    const openCollection = async () => {
      await office.page.getByRole('button', { name: '领用审批', exact: true }).tap()
      await office.tap(new RegExp(`网点名称：${site}`))
    }
    await openCollection()
    await office.tap('驳回')
    await office.type('驳回原因', '红外款请少领一台')
    // The first 驳回 opens the field for the reason, this one sends it.
    await office.tap('驳回')
    await office.sees('驳回成功')

    await phone.tap(/^物资领用/)
    await phone.sees('红外款请少领一台')
    await setCount(phone, 'LT-C426的领用数量', 2)
    await phone.tap('提交')
    await phone.sees('反馈成功')
    await office.isAt('pages/page/suborder/materialManage/drawApproval')
    // Leaves the approvals and opens them again, so that the corrected collection is approved and
    // not the one seen before.
    await office.back()
    await openCollection()
    await office.tap('通过')
    await office.sees('审核成功')
    await office.isAt('pages/page/suborder/materialManage/drawApproval')
    await office.back()
    // One piece fewer than the 8 at first. Handing in twice and correcting once must still take
    // the goods out a single time.
    await expect.poll(stock).toBe(before - 7)

    // From the warehouse to the site: one photo has to be sent again.
    await step('raiseTransfer')
    await office.tap(/云栖里项目中心仓/)
    await office.tap(new RegExp(`请将产品调往：${site}`))
    // Set before the photo is added: its first upload fails, and the retry, no longer under the
    // fault, goes through.
    await server.turn('fault', { key: 'uploadUrl', as: '500', times: 1 })
    await addPhoto(office)
    await office.tap(/点此重试/)
    await office.seesNot(/点此重试/)
    await office.page.getByLabel('配送方式').tap()
    await office.tap('快递')
    await office.type('单号', 'SF1390000270101')
    await office.tap('提交')
    await office.sees('反馈成功')

    await phone.start()
    await phone.tap('工作台')
    await phone.tap(/项目物资管理$/)
    await phone.page.getByText('请签收从云栖里项目中心仓调拨的产品').first().tap()
    await phone.sees('SF1390000270101')
    await addPhoto(phone)
    await phone.tap('请签写您的名字，点击打开横屏模式')
    await phone.isAt('pages/page/suborder/serviceManagement/electronicsSignNew')
    await phone.sign()
    await phone.isAt('pages/page/suborder/materialManage/transferInDetails')
    // Raised while the receipt is still open, so the task for counting is there once it has been
    // handed in.
    await step('askStockTake')
    await phone.losesAnswer(submitAllocation)
    await phone.tap('提交')
    await phone.sees('访问失败')
    await phone.tap('提交')
    await phone.sees('反馈成功')

    // Counted with a search in between, refused by the audit, counted again.
    await phone.tap(/盘点网点：涉及1个网点/)
    await setCount(phone, 'LT-C422的剩余数量', 1)
    await phone.type('请输入产品名称、产品型号', 'lt-c424')
    await phone.tap('提交')
    await phone.isAt('pages/page/suborder/materialManage/index')
    const [told] = await server.heard('submitManagerFeedback')
    // The search leaves only what matches lt-c424 in view, yet the report must also hold the
    // products it hides.
    expect((told!.data.detailList as unknown[]).length).toBeGreaterThan(3)
    const { feedbackId } = told!.data
    // A reason refuses the count; the same step without one, at the end, accepts it.
    await server.turn('step', { step: 'auditStockTake', record: feedbackId, reason: '请补充照片' })
    await phone.back()
    await phone.tap(/项目物资管理$/)
    await phone.tap(/驳回原因：请补充照片/)
    await phone.sees('审核驳回：请补充照片')
    await phone.tap('提交')
    await phone.sees('反馈成功')
    await server.turn('step', { step: 'auditStockTake', record: feedbackId })
  },
  300,
)

import { readFileSync } from 'node:fs'
import { expect } from 'vitest'
import { getSopList, saveSopResult, workordercomplete } from '../src/api/order'
import type { SopTask } from '../src/api/records/sop'
import { signOut } from '../src/api/subOrder'
import { fileUnloginUpload } from '../src/api/registry/common'
import { asker, atWork } from './atWork'
import { journey } from './journey'
import type { Server } from './server'

/** A helper takes the photos of the required steps. */
async function prove(orderCode: string, server: Server) {
  const { ask, token } = await asker(server, '13900000011')
  for (const feedbackType of ['1', '2'])
    for (const { itemList } of await ask<SopTask[]>(getSopList, { taskNo: orderCode, feedbackType }))
      for (const { id } of itemList.filter((item) => item.feedbackRequiredFlag === '1')) {
        const body = new FormData()
        body.set('file', new File([readFileSync('tests/photo.jpg')], 'photo.jpg', { type: 'image/jpeg' }))
        const sent = await fetch(server.url + fileUnloginUpload, { method: 'POST', headers: { token }, body })
        const { data } = (await sent.json()) as { data: { uid: string }[] }
        await ask(saveSopResult, { itemId: id, attachCode: data[0]!.uid, aiQualityState: false })
      }
}

journey(
  'an order ends once, whatever answers get lost, and the maker plays it on to its payment',
  async ({ phone, server }) => {
    const { orderCode, workOrderCode, networkName } = await atWork(server)
    const held = () => server.turn('work', { work: workOrderCode })
    const site = new RegExp(networkName)
    server.troubled = true
    /** The server does it, but the phone doesn't hear of it. */
    const loseAnswer = ({ address }: { address: string }) =>
      phone.page.route(
        `**${address}`,
        async (route) => {
          await route.fetch()
          await route.abort()
        },
        { times: 1 },
      )

    // The day ends with the log, whose last answer gets lost; the order's own page goes on from there.
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(site)
    await phone.tap('签退')
    await phone.tap('继续签退')
    await phone.tap('施工中')
    await phone.type('今日施工内容', '全部完成')
    await loseAnswer(signOut)
    await phone.tap('提交并签退')
    await phone.tap(/^签退 \d+:\d\d$/)
    await expect.poll(() => server.heard('signOut')).toHaveLength(1)
    await phone.back()
    await prove(orderCode, server)
    await phone.back()
    await phone.tap(site)
    await phone.sees('100%')

    await loseAnswer(workordercomplete)
    await phone.tap('完成任务')
    await expect.poll(() => server.heard('workordercomplete')).toHaveLength(1)
    await phone.tap('完成任务')
    await phone.sees('请客户使用微信扫码评价')
    await phone.tap('关闭')
    await phone.isAt('pages/page/suborder/list/index')
    expect(await held()).toMatchObject({ workStatus: 10, order: '待反馈', visits: [{}], logs: [{}] })

    const step = (name: string, more = {}) => server.turn('step', { step: name, record: orderCode, ...more })
    await step('feedback')
    await step('branchAccept')
    await step('returnAcceptance', { reason: '铭牌照片不清晰' })
    await phone.tap(site)
    await phone.sees('退回原因：铭牌照片不清晰')
    for (const name of ['feedback', 'branchAccept', 'officeAccept']) await step(name)
    for (let desk = 0; desk < 4; desk++) await step('audit')
    for (const name of ['invoice', 'approveInvoice', 'pay']) await step(name)
    expect(await held()).toMatchObject({ order: '已完成' })
  },
  120,
)

import { readFileSync } from 'node:fs'
import { expect } from 'vitest'
import { getSopList, saveSopResult } from '../src/api/order'
import type { SopTask } from '../src/api/records/sop'
import { fileUnloginUpload } from '../src/api/registry/common'
import { atWork } from './atWork'
import { journey } from './journey'

journey(
  'an order whose steps are all proved is finished, and its customer rates it',
  async ({ phone, server }) => {
    const { orderCode, workOrderCode, networkName, ask, token } = await atWork(server)
    for (const feedbackType of ['1', '2'])
      for (const { itemList } of await ask<SopTask[]>(getSopList, { taskNo: orderCode, feedbackType }))
        for (const { id } of itemList.filter((item) => item.feedbackRequiredFlag === '1')) {
          const body = new FormData()
          body.set('file', new File([readFileSync('tests/photo.jpg')], 'photo.jpg', { type: 'image/jpeg' }))
          const sent = await fetch(server.url + fileUnloginUpload, {
            method: 'POST',
            headers: { token },
            body,
          })
          const { data } = (await sent.json()) as { data: { uid: string }[] }
          await ask(saveSopResult, { itemId: id, attachCode: data[0]!.uid, aiQualityState: false })
        }

    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(networkName))
    await phone.sees('100%')
    await phone.tap('完成任务')
    await phone.tap(/^签退 \d+:\d\d$/)
    await phone.sees('请客户使用微信扫码评价')
    await phone.tap('关闭')
    await phone.isAt('pages/page/suborder/list/index')
    expect(await server.turn('work', { work: workOrderCode })).toMatchObject({ workStatus: 10 })
  },
)

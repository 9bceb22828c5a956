/*
 * Lets three people keep one order open while calls to the server move it from the appointment to
 * the payment, and checks after each stage what they see and can still press. This runs twice:
 * once the server's messages about changes reach the phones, and once they are held back, so that
 * a touch after a minute must bring the news. The last journey does the like for an order that is
 * cancelled and then void.
 */
import { appointment, appointmentFail } from '../src/api/orders'
import { workordercomplete } from '../src/api/workorders'
import { arrive, asker, prove } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'

/** His server says nothing of what others change. */
const isToldNothing = (phone: Phone) =>
  phone.page.context().routeWebSocket(/\/line$/, (line) => {
    const server = line.connectToServer()
    // For a frame about a change `includes` is true and the expression ends there, so the frame is
    // dropped; any other is passed on. What the phone sends still reaches the server, since no
    // handler is set for that direction.
    server.onMessage((frame) => void (String(frame).includes('"event":"changed"') || line.send(frame)))
  })

/** A minute later he touches the screen, and taps nothing. */
async function looksAgain({ page }: Phone): Promise<void> {
  await page.evaluate(() => {
    const { now } = Date
    // `now` is whatever clock was in place before, so the calls add up: after two of them the page
    // is 122 seconds ahead.
    Date.now = () => now() + 61_000
    // The events go to the window and not to an element, so no button can take them as a tap.
    for (const touch of ['pointerdown', 'pointerup']) dispatchEvent(new PointerEvent(touch))
  })
}

for (const silent of [false, true])
  journey(
    `who has an order open sees how the engineer gets on, ${silent ? 'though the server says nothing' : 'and touches nothing'}`,
    async ({ phone: provider, another, server }) => {
      const site = '松涛图书馆新馆'
      const codes = await server.order(site, {
        helpers: ['13900000011', '13900000009'],
        appointed: false,
        checksPhotos: false,
      })
      const { orderCode } = codes
      const [region, helper] = [await another(), await another()]
      const all = [provider, region, helper]
      for (const phone of all)
        if (silent) {
          // The filter holds only for connections opened after it is set, so the app is started
          // again afterwards.
          await isToldNothing(phone)
          await phone.start()
        }
      for (const [index, phone] of all.entries()) {
        await phone.logIn(['00', '02', '11'][index]!)
        if (phone === helper) await phone.putOffPhoto()
        await phone.tap(phone === helper ? '工单' : '服务单')
        await phone.tap(new RegExp(site))
        // All three must have the button first, or its absence later would prove nothing.
        await phone.sees(/^预约$/)
      }
      const { ask } = await asker(server)
      // In the silent run every phone is touched before the checks. In the other run the checks
      // come alone, so the news has to arrive without any touch.
      const show = async (look: () => Promise<unknown>) => {
        if (silent) for (const phone of all) await looksAgain(phone)
        await look()
      }

      await ask(appointment, { orderCode, confirmVisitTime: Date.now(), description: '', roleCode: '' })
      await show(async () => {
        await helper.sees(/^开始任务$/)
        for (const phone of all) await phone.seesNot(/^预约$/)
      })

      await arrive(ask, codes)
      await show(async () => {
        for (const phone of all) await phone.sees(/^执行中$/)
      })

      await prove(orderCode, server, '13900000009')
      await ask(workordercomplete, codes)
      await show(async () => {
        for (const phone of [provider, region]) await phone.sees(/^反馈提交$/)
        await helper.sees(/^已完成$/)
        await helper.seesNot(/^(开始|继续)任务$/)
      })

      const step = (name: string, more = {}) =>
        server.turn('step', { step: name, record: orderCode, ...more })
      await step('feedback')
      await show(async () => {
        for (const phone of [provider, region]) await phone.seesNot(/^反馈提交$/)
        await provider.sees(/^待验收$/)
      })
      for (const name of ['branchAccept', 'officeAccept']) await step(name)
      // Nobody looks between the two acceptances and the payment, so the provider's page must end
      // up right after several changes in a row.
      await server.turn('settle', { order: orderCode, to: '付款完成' })
      await show(() => provider.sees(/^已完成$/))
    },
    240,
  )

journey(
  'an order that is void offers nothing more, where it is open and where it is listed',
  async ({ phone, another, server }) => {
    const site = '松涛图书馆旧馆'
    const { orderCode } = await server.order(site, { appointed: false })
    const provider = await another()
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await phone.sees(/^预约$/)
    await provider.logIn('00')
    await provider.tap('服务单')
    // The list is on the screen before the order changes and the provider taps nothing afterwards,
    // so the mark at the end must reach an open list.
    await provider.sees(new RegExp(site))

    const { ask } = await asker(server, '13900000011')
    const failed = { problemType: '用户取消', problemDetails: '改由总部施工', nextAppointmentTime: null }
    await ask(appointmentFail, { orderCode, ...failed })
    // The failed appointment alone must take the button away, before the order is void.
    await phone.seesNot(/^预约$/)
    await server.turn('step', { step: 'customerVoids', record: orderCode })
    await phone.sees(/已作废.*下面是之前的内容/)
    await phone.seesNot(/^(预约|开始任务)$/)
    await provider.page.locator('.order').filter({ hasText: site }).getByText('已作废').waitFor()
  },
)

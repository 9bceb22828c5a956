/*
 * Leads one engineer into the obstacles before a sign-in, one after another: a face that isn't
 * recognised, no position, a site too far away, no group photo, a failed helmet check, a customer
 * who cancels, and an answer that gets lost. Each time the message is awaited and the way on is
 * taken, so later parts build on the state that earlier ones left.
 */
import { expect } from 'vitest'
import { subOrderSignIn } from '../src/api/attendance'
import { journey } from './journey'
import type { Phone } from './phone'

const site = '松涛图书馆新馆'

/** The phone is carried elsewhere. */
const goTo = (phone: Phone, place: string) =>
  phone.page.evaluate((there) => void (window.desk!.place = there), place)

async function photograph(phone: Phone) {
  await phone.page.locator('[aria-label="拍照"]:enabled').tap()
}

journey(
  'what keeps an engineer from signing in says so, and shows the way on',
  async ({ phone, server }) => {
    // Nothing turns these verdicts back, and the second tries below must pass: the journey counts
    // on each failure holding for one check.
    for (const [kind, result] of [
      ['face', 'fail'],
      ['helmet', 'fail'],
    ])
      await server.turn('verdict', { kind, result })
    const { orderCode: record, workOrderCode: work } = await server.order(site)
    await goTo(phone, 'none')
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await phone.tap('观看交底培训')
    // The film is played, not skipped, at eight times its speed to fit the 30 seconds allowed
    // below.
    await phone.page.locator('video').evaluate((video: HTMLVideoElement) => {
      Object.assign(video, { muted: true, playbackRate: 8 })
    })
    await phone.page.getByText('已看完，可以开始任务').waitFor({ timeout: 30_000 })

    await phone.tap('开始任务')
    await phone.tap('同意')
    await phone.sees('仅账号所有者可执行服务单')
    await phone.tap('重新识别')
    await phone.sees('【工单执行】申请获取位置权限')
    await phone.tap('同意')

    await phone.sees('请打开定位服务，走到开阔处再试')
    // The phone goes on looking, so nobody needs to ask it again.
    await goTo(phone, '昆山')
    // Any distance from 20 to just under 30 kilometres fits, far outside the limit of one.
    await phone.sees(/^距服务地址 2\d\.\d+公里$/)
    await phone.tap('签到')
    await phone.sees('签到地址需在服务地址1公里范围内，超出范围将无法签到')
    await goTo(phone, '园区现场')
    await phone.sees('在签到范围内')

    await phone.tap('签到')
    await phone.sees('请上传集体照！')
    await phone.tap('拍集体照')
    await phone.tap('同意')
    await phone.tap('同意并使用')
    await phone.tap('同意')
    await photograph(phone)
    await phone.sees('核验不通过，未正确佩戴安全帽')
    // It wants an answer, and the card below stays.
    await phone.back()
    await phone.tap('重新上传')
    await photograph(phone)
    await phone.tap('核验通过')

    // The order changes on the server while the sign-in page is open, so the phone finds out with
    // its next tap.
    await server.turn('step', { step: 'customerCancels', record })
    await phone.tap('签到')
    await phone.sees('已反馈用户取消，请联系项目经理确认')
    await phone.back()
    await phone.sees('拨打电话')
    await server.turn('step', { step: 'customerAgrees', record })
    await phone.back()
    await phone.tap(new RegExp(site))
    await phone.tap('开始任务')

    // The photo is still there, and an answer that gets lost leaves no second sign-in.
    server.troubled = true
    await phone.page.route(
      `**${subOrderSignIn.address}`,
      async (route) => {
        // Fetching before aborting lets the server store the sign-in while the phone sees a failed
        // request. With `times: 1` the second tap gets its answer.
        await route.fetch()
        await route.abort()
      },
      { times: 1 },
    )
    await phone.sees('都齐了，可以签到')
    await phone.tap('签到')
    await phone.sees('没有收到签到结果，请再点一次，不会重复签到')
    await phone.tap('签到')
    await phone.isAt('pages/page/suborder/sop2.0/sopWorkingReady')
    // The arrays must be equally long, so a second visit would fail here. A null `out` means that
    // the visit is still open.
    expect(await server.turn('work', { work })).toMatchObject({ visits: [{ out: null }] })
  },
  180,
)

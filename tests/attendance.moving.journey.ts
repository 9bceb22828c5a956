/*
 * Carries one phone from place to place and hour to hour with `travel` while its pages stay open,
 * and checks that stored times and addresses follow the phone, not what a page knew when it
 * opened. A face check from the day before, a sign-in from too far away, a sign-out in another
 * town and two album photos are tried in turn.
 */
import { expect } from 'vitest'
import { date } from '../src/lib/date'
import { DAY, HOUR } from '../src/lib/time'
import { journey } from './journey'

interface Stamp {
  time: number
  address: string
}

journey(
  'one phone, its pages left open, goes through three towns and two nights, and all that it stores is true',
  async ({ phone, server }) => {
    const site = '独墅湖会展中心'
    const began = Date.now()
    // Days count from the real start of the test, so day(1) is tomorrow, when the journey begins
    // at 14:00.
    const day = (days: number) => date(began + days * DAY, 'yyyy-MM-dd')
    await server.turn('clock', { to: `${day(1)}T14:00:00` })
    const { workOrderCode: work } = await server.order(site, { briefing: null, height: '' })

    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await phone.tap('开始任务')
    await phone.tap('同意')
    await phone.tap('同意')
    await phone.sees('在签到范围内')
    // His face was that of yesterday.
    await phone.travel('园区现场', 18)
    // 14:00 and 18 hours make 08:00 on day(2), so the face check of day(1) no longer counts.
    await phone.sees('已是新的一天，请重新开始任务')
    await phone.tap('开始任务')
    await phone.sees('在签到范围内')
    await phone.travel('昆山', 1)
    await phone.sees(/^距服务地址 2\d\.\d+公里$/)
    await phone.tap('签到')
    await phone.sees('签到地址需在服务地址1公里范围内，超出范围将无法签到')
    await phone.travel('园区现场', 1)
    await phone.tap('签到')
    await phone.isAt('pages/page/suborder/sop2.0/sopWorkingReady')
    await phone.back()

    await phone.tap('签退')
    await phone.tap('继续签退')
    await phone.tap('施工中')
    await phone.type('今日施工内容', '一层线缆已全部敷设')
    await phone.tap('提交并签退')
    // One hour to 昆山 and one back have turned 08:00 into 10:00.
    await phone.sees(/^签退 10:/)
    await phone.sees(/云栖里商业广场$/)
    await phone.travel('昆山', 3)
    await phone.tap(/^签退 13:/)
    await phone.isAt('pages/page/suborder/list/serviceDetails')
    const { visits } = (await server.turn('work', { work })) as { visits: { in: Stamp; out: Stamp }[] }
    expect(visits).toHaveLength(1)
    const [{ in: came, out: left }] = visits as [(typeof visits)[0]]
    expect(came.address).toMatch(/云栖里商业广场$/)
    expect(left.address).toMatch(/昆山人民广场$/)
    // In at 10:00 and out at 13:00. Rounding takes up the minutes that the test itself needs.
    expect(Math.round((left.time - came.time) / HOUR)).toBe(3)
    await phone.back()

    await phone.tap('工作台')
    await phone.tap('工程相机')
    await phone.tap('同意并使用')
    await phone.tap('同意')
    const shutter = phone.page.locator('[aria-label="拍照"]:enabled')
    /** What the album's newest photo says of its place and time. */
    const photo = async () => {
      // Before the first save arrives there is no entry, and the empty object turns into an empty
      // text, which the poll simply tries again.
      const { locationAddr, watermarkInfoList } =
        (await server.heard('waterMarkPhotoSave')).at(-1)?.data ?? {}
      const lines = (watermarkInfoList ?? []) as { fieldValue: string }[]
      return [locationAddr, ...lines.map(({ fieldValue }) => fieldValue)].join()
    }
    await shutter.tap()
    // `join` puts commas between the parts, so the place must come first as locationAddr, then the
    // time, then the place again among the watermark's lines.
    await expect.poll(photo).toMatch(new RegExp(`昆山人民广场,${day(2)} 13:.*昆山人民广场`))
    await phone.travel('北京', 20)
    await shutter.tap()
    // 13:00 and 20 hours make 09:00 on day(3).
    await expect.poll(photo).toMatch(new RegExp(`天安门广场,${day(3)} 09:.*天安门广场`))
  },
  180,
)

/*
 * Plays an engineer's daily log from the form to the sign-out while answers get lost. Submitting
 * involves two requests, the log and the sign-out, and either can reach the server without the
 * phone hearing of it. The journeys compare what the phone shows with what the server holds, read
 * as `Held`. The first must end with one log for one visit, the second with a corrected log and,
 * because the user asks for it, another one beside it.
 */
import { readFileSync } from 'node:fs'
import { expect } from 'vitest'
import type { Desk } from '@/platform/desk'
import { atWork } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'

/**
 * Exists in the page, not in the test process, so it is used only inside an `evaluate` callback.
 */
declare const desk: Desk

interface Held {
  visits: { logId: string; out: unknown }[]
  logs: { id: string; feedbackInfoNew: string }[]
}

const log = 'pages/page/suborder/list/addlog'
const detail = 'pages/page/suborder/list/serviceDetails'

/** The wheel of the years still turns when the button is tapped. */
const flingYearAndConfirm = ({ page }: Phone) =>
  page.evaluate(async () => {
    const wheel = document.querySelector('.van-picker-column')!
    const move = (type: string, clientY: number) => {
      const touches = [new Touch({ identifier: 1, target: wheel, clientX: 0, clientY })]
      wheel.dispatchEvent(new TouchEvent(type, { touches, bubbles: true, cancelable: true }))
    }
    // Sixty pixels upward in about 20 milliseconds make a fling. The last move, the release and
    // the click run in one task, so the wheel gets no frame in between to settle.
    move('touchstart', 0)
    await new Promise((done) => setTimeout(done, 20))
    move('touchmove', -60)
    move('touchend', -60)
    const buttons = [...document.querySelectorAll<HTMLElement>('.van-popup button')]
    buttons.find(({ textContent }) => textContent === '确定')!.click()
  })

/** The question and the button come to rest. */
const rest = ({ page }: Phone) =>
  page
    .locator('.van-popup, .van-button--loading')
    .filter({ visible: true })
    .first()
    .waitFor({ state: 'hidden' })

journey(
  'the log of the day outlives a reload and a bad network, and ends with one sign-out',
  async ({ phone, server }) => {
    /** By hand: where the connection breaks, the browser itself asks again. */
    const loseAnswer = (address: RegExp) =>
      phone.page.route(
        address,
        async (route) => {
          // Fetching first lets the server carry out the request; aborting afterwards hides the
          // answer from the page. With `times: 1` the next request passes untouched.
          await route.fetch()
          await route.abort()
        },
        { times: 1 },
      )
    const { workOrderCode, networkName } = await atWork(server)
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(networkName))
    await phone.tap('签退')
    await phone.tap('继续签退')
    await phone.isAt(log)

    await phone.tap('提交并签退')
    await phone.sees('请完善日志内容')
    await phone.tap('施工中')
    await phone.tap('请选择日期')
    await phone.sees('重置')
    await flingYearAndConfirm(phone)
    await phone.type('今日施工内容', '完成顶层配电箱的安装，明天继续东侧点位')
    await phone.sees('已保存在手机')
    // The reload has to wait for the message above, since text not yet saved would be lost with
    // the page.
    await phone.reload()
    await phone.isAt(log)
    await phone.sees('必填项都已填好')

    const photo = readFileSync('tests/photo.jpg').toString('base64')
    // The callback runs in the browser and can't read the test's files, so the photo crosses over
    // as base64 and becomes a File there.
    await phone.page.evaluate(async (photo) => {
      const bytes = await (await fetch(`data:image/jpeg;base64,${photo}`)).blob()
      desk.album = [new File([bytes], '配电箱.jpg', { type: 'image/jpeg' })]
    }, photo)
    // Makes one upload fail, so that the picture shows its retry mark and a single tap on that has
    // to mend it.
    await server.turn('fault', { key: 'imgUpload', as: '500', times: 1 })
    await phone.page.getByText('0/9').filter({ visible: true }).first().tap()
    await phone.tap('从手机相册选择')
    await phone.tap('同意')
    await phone.tap(/点此重试/)
    await phone.seesNot(/点此重试/)

    // The server takes the log, but he doesn't hear of it, corrects a word and hands it in again.
    await loseAnswer(/\/addCustomWorkLog$/)
    await phone.tap('提交并签退')
    await phone.tap(/^签退 \d+:\d\d$/)
    await phone.sees('访问失败')
    // Typing starts only when no popup or loading button is left, because these could still take
    // the input.
    await rest(phone)
    await phone.type('今日施工内容', '完成顶层配电箱的安装，明天继续西侧点位')
    // The server signs him out, but he doesn't hear of that either.
    await loseAnswer(/\/signOut$/)
    await phone.tap('提交并签退')
    await phone.tap(/^签退 \d+:\d\d$/)
    await phone.sees('先前已提交成功')
    await phone.tap('知道了')
    await phone.sees('日志已提交，还没有签退')
    // The form returns to the wording the server stored, 东侧 from the first try, and drops the
    // correction to 西侧.
    await phone.sees('明天继续东侧点位')
    await rest(phone)
    await phone.tap('签退')
    await phone.tap(/^签退 \d+:\d\d$/)
    await phone.sees('签退成功')
    await phone.isAt(detail)

    await phone.tap('执行团队')
    await phone.sees('提交人：陆远航')
    const { visits, logs } = (await server.turn('work', { work: workOrderCode })) as Held
    expect(logs).toHaveLength(1)
    // An array must also match in length, so this allows one visit only, signed out and tied to
    // the one log.
    expect(visits).toMatchObject([
      { logId: logs[0]!.id, out: { address: expect.stringContaining('星湖街') } },
    ])
    const { field2, field4, field5 } = JSON.parse(logs[0]!.feedbackInfoNew)
    // The first four characters are the year. It must lie after the current one, which shows that
    // the fling reached the stored date although the wheel was still turning.
    expect(+field4.slice(0, 4)).toBeGreaterThan(new Date().getFullYear())
    expect([field2, field5]).toMatchObject([
      '完成顶层配电箱的安装，明天继续东侧点位',
      [{ attachCode: expect.stringMatching(/^\w+$/), name: '配电箱.jpg' }],
    ])
  },
)

journey(
  'a log whose first try never arrived says what it was corrected to, and later changes can follow',
  async ({ phone, server }) => {
    const { workOrderCode, networkName } = await atWork(server, '听涛体育中心')
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(networkName))
    await phone.tap('签退')
    await phone.tap('继续签退')
    await phone.tap('已完工')
    const hits = /\/addCustomWorkLog$/
    const submit = async (words: string) => {
      await phone.type('今日施工内容', words)
      await phone.tap('提交并签退')
      await phone.tap(/^签退 \d+:\d\d$/)
    }
    // Lists the wording of each stored log, taken from `field2`, where the text typed as today's
    // work ends up.
    const stored = async () => {
      const { logs } = (await server.turn('work', { work: workOrderCode })) as Held
      return logs.map(({ feedbackInfoNew }) => JSON.parse(feedbackInfoNew).field2)
    }

    server.troubled = true
    // Aborts before anything is sent, unlike `loseAnswer` above, so the wording with two cameras
    // never reaches the server.
    await phone.page.route(hits, (route) => route.abort(), { times: 1 })
    await submit('更换两台摄像机')
    await phone.sees('访问失败')
    await rest(phone)
    await phone.losesAnswer({ address: '/addCustomWorkLog' })
    await submit('更换三台摄像机')
    // The phone reports a failure in either case, so only the server can tell that this try
    // arrived, and with the corrected wording.
    await expect.poll(stored).toEqual(['更换三台摄像机'])
    await phone.sees('访问失败')
    await rest(phone)
    await submit('更换三台摄像机，并校准了时间')
    await phone.sees('先前已提交成功')
    // Choosing to submit separately keeps the stored log and adds the new wording as a second one,
    // where the first journey accepted the stored log as it was.
    await phone.tap('另外提交')
    await phone.sees('签退成功')
    expect(await stored()).toEqual(['更换三台摄像机', '更换三台摄像机，并校准了时间'])
  },
)

/*
 * Plays three stories of a resident engineer against the development server: a day with a task, a
 * forgotten clock-out that is made up for, and a product problem. The phone does what the user
 * does, while `server.turn` plays the maker, sets the clock and makes calls fail. What the server
 * holds afterwards, read from its page `/dev` or through `server.heard`, shows that a lost answer
 * or a second try left a single entry. The first two stories share `monday` and set the clock
 * before the login.
 */
import { expect } from 'vitest'
import { onClock, saveProblem } from '../src/api/resident'
import type { NewProblem, SiteProblem } from '../src/api/records/resident'
import { date } from '../src/lib/date'
import { journey } from './journey'
import type { Phone } from './phone'
import type { Server } from './server'

const home = 'pages/page/onSite/projectService'
const list = 'pages/page/onSite/problemManagement/problemManagement'
const engineer = '100003'

/** The first Monday of the month after next, of which nobody has written anything yet, and the days after it. */
function dayAfterMonday(days: number): string {
  // Setting the day to 1 in the same call keeps the month from spilling over: 31 December plus two
  // months would otherwise end up in March.
  const first = new Date()
  first.setMonth(first.getMonth() + 2, 1)
  // `getDay` counts Sunday as 0, so a month that begins on a Tuesday gives (8 - 2) % 7 = 6 and its
  // first Monday is the 7th; one that begins on a Monday gives 0. The Monday is the 7th at the
  // latest, so the Tuesday after it is in the same month.
  first.setDate(1 + ((8 - first.getDay()) % 7) + days)
  return date(+first, 'yyyy-MM-dd')
}
const [monday, tuesday] = [dayAfterMonday(0), dayAfterMonday(1)]
const clock = (server: Server, day: string, time: string) => server.turn('clock', { to: `${day}T${time}` })

/**
 * `room` is the counter on the form, such as `0/9`, so the tap finds its target only while the
 * form holds that many photos.
 */
async function addPhotos(phone: Phone, room: string, count: number) {
  await phone.fillAlbum(count)
  await phone.tap(room)
  await phone.tap('从手机相册选择')
}

/** What the maker reads of his residents. */
async function told(server: Server): Promise<string> {
  const page = await (await fetch(`${server.url}/dev`)).text()
  return page.slice(page.indexOf('<h2>驻场服务'), page.indexOf('</section>', page.indexOf('<h2>驻场服务')))
}
journey(
  'a day at the site: clocked in once, a task done with a restart between, clocked out from elsewhere',
  async ({ phone, server }) => {
    await clock(server, monday, '08:58:00')
    await phone.logIn('03')
    await phone.sees('您已在项目服务范围内')
    await phone.sees('更多')
    await phone.losesAnswer(onClock)
    await phone.tap(/^服务签到\s*\d/)
    await phone.sees('访问失败')
    // It had arrived: the page finds out by itself.
    await phone.sees('服务签到成功')
    await phone.tap('我知道了')
    await phone.sees('更新签到')

    const content = '更换南门闸机读卡器，并测试三张卡'
    await server.turn('step', { step: 'residentTask', record: engineer, content, urgency: '高' })
    await phone.tap('待签收')
    await phone.tap(content)
    await phone.tap('资料下载')
    await phone.tap('月度巡检作业指导书.pdf')
    await phone.sees('1 / 2')
    await phone.back()
    await phone.isAt(`${home}/zcFileDown`)
    await phone.back()
    await phone.isAt(`${home}/zcTaskDetail`)
    await phone.tap('签收任务')
    await phone.tap('确定')
    await phone.tap('任务反馈')

    await phone.type('请填写任务反馈', '读卡器已更换，三张卡测试正常')
    // One of the uploads fails, and the app is started anew with that photo still to be retried.
    // Text and photos must outlive this: further down the form shows `2/9` and is sent without
    // typing again.
    await server.turn('fault', { key: 'imgUpload', as: '500', times: 1 })
    await addPhotos(phone, '0/9', 2)
    await phone.tap('同意')
    await phone.sees(/点此重试/)
    await phone.start()
    await phone.tap('处理中')
    await phone.tap(content)
    await phone.back()
    await phone.isAt(`${home}/zcTasks`)
    await phone.offline()
    await phone.tap(content)
    await phone.sees('没有网络，这里是上次的内容')
    await phone.offline(false)
    await phone.tap('任务反馈')
    await phone.sees('2/9')
    await phone.tap('提交')
    await phone.sees('反馈成功')
    await phone.isAt(`${home}/zcTasks`)
    await phone.back()

    await clock(server, monday, '18:05:00')
    await phone.page.evaluate(() => void (window.desk!.place = '三公里外'))
    await phone.tap('重新定位')
    await phone.sees('您未在项目服务范围内')
    await phone.tap(/^服务签退\s*\d/)
    await phone.sees('继续会提交异常服务打卡')
    await phone.tap('确认提交')
    await phone.sees('服务签退成功')
    await phone.tap('我知道了')
    await phone.sees('更新签退')

    const all = await told(server)
    // `[^<]*` can't cross a tag, so a match stays within one entry. Exactly one clock-in must be
    // there, although the answer to it was lost.
    const of = (what: string) => [
      ...all.matchAll(new RegExp(`${monday.slice(5)} [^<]*</time> 贺兰山 ${what}`, 'g')),
    ]
    expect(of('签到 [^<]*云栖里商业广场<')).toHaveLength(1)
    expect(of('签退 [^<]*，异常<')).toHaveLength(1)
    expect(of('任务 [^<]*读卡器已更换，三张卡测试正常（2 张图片）')).toHaveLength(1)

    // In the morning the calendar that stayed open shows the new day.
    await phone.tap(/打开考勤日历/)
    await phone.sees('签退成功')
    await phone.travel('园区现场', 14)
    await phone.sees('暂无记录')
  },
  240,
)

journey(
  'a forgotten clock-out is made up at the second try, and the month counts it',
  async ({ phone, server }) => {
    await clock(server, monday, '08:50:00')
    await phone.logIn('03')
    await phone.tap(/^服务签到\s*\d/)
    await phone.sees('服务签到成功')
    await phone.tap('我知道了')

    await clock(server, monday, '17:30:00')
    await phone.tap('服务日志')
    await phone.tap('新建日志')
    await phone.type('请输入介绍信息', '配合客户断电检修')
    await addPhotos(phone, '0/5', 1)
    await phone.tap('同意')
    await phone.sees('1/5')
    await phone.back()
    await phone.sees('退出确认')
    await phone.tap('继续编辑')
    await phone.tap('保存')
    await phone.tap('确认提交')
    await phone.isAt('pages/page/onSite/serviceLog/serviceLog')
    await phone.sees('配合客户断电检修')

    await clock(server, tuesday, '17:50:00')
    await phone.start()
    await phone.sees('今天')
    // A locator is looked up at each use, so it still fits after the restart or a redraw. The
    // page's name is needed because the calendar of `chooseBBTime` marks its days with the same
    // attribute.
    const day = phone.page.locator(`[data-page$="serviceStatistic"] [data-day="${monday}"]`)
    const mark = (text: string) => phone.page.getByLabel(new RegExp(`${Number(monday.slice(8))}日 ${text}`))
    const openDay = async () => {
      await phone.tap(/打开考勤日历/)
      await day.tap()
    }
    await openDay()
    await phone.sees('缺卡')

    async function apply(reason: string) {
      await phone.tap('报备申请')
      await phone.tap('出勤异常申请')
      // A placeholder stays in the markup of a filled field, so `last` still means the time after
      // `first` has got its value.
      const fields = phone.page.getByPlaceholder('请选择').filter({ visible: true })
      await fields.first().tap()
      await phone.tap('忘打卡')
      await fields.last().tap()
      await phone.page.locator(`[data-page$="chooseBBTime"] [data-day="${monday}"]`).tap()
      for (const name of ['开始时间', '截止时间']) {
        await phone.page.getByText(name, { exact: true }).filter({ visible: true }).first().tap()
        await phone.page.getByRole('dialog', { name }).getByRole('button', { name: '确定' }).tap()
        await phone.page.getByRole('dialog', { name }).waitFor({ state: 'hidden' })
      }
      await phone.tap('确定')
      await phone.type('具体原因', reason)
      await phone.tap('提交')
      await phone.sees('提交成功')
      await phone.isAt(`${home}/serviceStatistic`)
    }
    /** He looks whether it is decided; the maker does so, and he looks again. */
    async function decide(approved: boolean) {
      // The first article is taken for the newest, so the second round must read its own
      // application and not the refused one.
      const newest = phone.page.locator('[data-page$="abnormalRecord"] article').first()
      const look = async (state: string) => {
        await phone.tap('出勤异常申请记录')
        await expect.poll(() => newest.textContent()).toContain(state)
      }
      await phone.tap('报备申请')
      await phone.tap('出勤异常申请')
      await look('待审批')
      // The last answer is the one that `look` has just caused; its first row gives the id under
      // which the maker decides.
      const { answer } = (await server.heard('leaveExceptionRecord')).at(-1)!
      const { list } = answer!.data as { list: { id: string; timeList: object[] }[] }
      // The wheels begin with the site's hours.
      expect(list[0]!.timeList).toEqual([{ startTime: `${monday} 09:00`, endTime: `${monday} 18:00` }])
      await server.turn('step', { step: 'residentApplication', record: list[0]!.id, approved })
      await phone.back()
      await phone.isAt(`${home}/addLeave`)
      await look(approved ? '同意' : '不同意')
      await phone.back()
      await phone.isAt(`${home}/addLeave`)
      await phone.back()
      await phone.isAt(`${home}/serviceStatistic`)
    }
    // A refusal must leave the day open for another application; once that is approved, the
    // calendar marks the day 补卡.
    await apply('配合客户断电检修，手机没有信号')
    await decide(false)
    await apply('配合客户断电检修，附值班室签字')
    await decide(true)

    await mark('补卡').waitFor()
    await server.turn('step', {
      step: 'assessResident',
      record: `${engineer} ${monday.slice(0, 7)}`,
      grade: '良好',
    })
    await phone.back()
    await phone.tap('绩效记录')
    // The month has no leading zero here: `03` becomes `3`. For the missed ones below, take a
    // Monday on the 7th: the weekend before it leaves 7 - 3 = 4 workdays with two clockings each,
    // so 8 are missing. With a Monday on the 1st, 2nd or 3rd there are none, and `Math.max` keeps
    // the count at 0.
    await phone.tap(`${monday.slice(0, 4)}.${Number(monday.slice(5, 7))}`)
    // The clock-in and what was made up; on the second day he hasn't clocked in at all, but it isn't over.
    await phone.sees('正常打卡2次')
    // Of the workdays before that Monday he missed both.
    await phone.sees(`缺卡${2 * Math.max(0, Number(monday.slice(8)) - 3)}次`)
  },
  240,
)

journey(
  'a problem is reported with nine pictures, answered, and closed at the second try',
  async ({ phone, server }) => {
    await phone.logIn('03')
    await phone.tap('问题管理')
    await phone.tap('添加问题')
    await phone.tap('硬件产品')
    await phone.field('请选择').tap()
    await phone.tap(/LT-N32/)
    const description = '南门录像机回放时没有声音'
    await phone.type('问题描述', description)
    await addPhotos(phone, '0/9', 9)
    await phone.tap('同意')
    await phone.losesAnswer(saveProblem)
    await phone.tap('保存')
    await phone.sees('访问失败')
    // The first save had reached the server, so this one must not add another problem: the list
    // has to come to one row with the description.
    await phone.tap('保存')
    await phone.isAt(list)
    const row = phone.page.locator('article').filter({ hasText: description })
    await expect.poll(() => row.count()).toBe(1)

    const [sent] = await server.heard('saveProblem')
    expect((sent!.data as unknown as NewProblem).problemFile.split(';')).toHaveLength(9)
    const { answer } = (await server.heard('getAppListProblem')).at(-1)!
    const [{ problemNo: record }] = (answer!.data as { list: [SiteProblem] }).list
    await server.turn('step', { step: 'passProblem', record })
    await server.turn('step', { step: 'answerProblem', record, text: '请在录像计划中勾选音频' })

    await row.tap()
    await phone.sees('待确认')
    await phone.sees('请在录像计划中勾选音频')
    await phone.tap('已处理')
    await phone.type('点击输入', '已勾选音频，回放有声音')
    // Only the first try is refused. The typed words must still stand in the field, so that the
    // second tap sends them without typing again.
    await server.turn('fault', { key: 'confirm', as: 'refuse', text: '系统繁忙，请稍后再试', times: 1 })
    await phone.tap('提交')
    await phone.sees('系统繁忙')
    expect(await phone.field('点击输入').inputValue()).toBe('已勾选音频，回放有声音')
    await phone.tap('提交')
    await phone.sees('处理成功')
    await phone.isAt(list)
    await expect.poll(() => row.textContent()).toContain('已关闭')
    await row.tap()
    await phone.sees('已勾选音频，回放有声音')
    await phone.sees('请在录像计划中勾选音频')
  },
  240,
)

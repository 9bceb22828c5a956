/*
 * Plays long user journeys on Playwright pages against the one server that realPhones hands out,
 * with permissions, lost networks, restarts, crashes, the service worker and new releases as their
 * subject. A journey acts on the phone through visible labels and checks either the screen or what
 * the server has received. Where the app must work without a network, the order of calls matters:
 * log in, wait with isKept until the phone holds what it needs, stop the server, start the phone
 * again. The roof and filming journeys are functions of their own because each is registered
 * twice, the second time with the old option.
 */
import { readFileSync } from 'node:fs'
import { expect } from 'vitest'
import { atWork, openRecorder } from './atWork'
import type { Phone } from './phone'
import { isKept, logIn, realPhones } from './realPhone'

const real = realPhones()
const { server, journey } = real
const workbench = 'pages/page/workspace/engineer/index'

/**
 * Matches the button only while it is enabled. A tap therefore waits until it can be pressed, and
 * waitFor() after a shot holds the journey until another could be taken.
 */
const shutter = (phone: Phone) => phone.page.locator('[aria-label="拍照"]:enabled')

/**
 * Counts what has reached the server, added up over the steps of the work order: steps with one,
 * none and two photos give 3. A photo that still waits on the phone isn't in the number.
 */
async function photosOf(work: string): Promise<number> {
  const { steps } = (await server.turn('work', { work })) as { steps: { photos: unknown[] }[] }
  return steps.flatMap(({ photos }) => photos).length
}

journey(
  'an engineer signs in at his site, loses the signal and the app, goes on where he was and proves a step',
  async (phone) => {
    const site = '松涛图书馆新馆'
    const { workOrderCode } = await server.order(site)
    // He lets the app know his place only later, and then the phone takes longer than he waits.
    const context = phone.page.context()
    // Granting adds to what the context already has, so everything is cleared first. Otherwise a
    // location permission from the setup could remain, and the refusal expected below would not
    // come.
    await context.clearPermissions()
    await context.grantPermissions(['camera'])
    // With null the browser reports that the position is unavailable, which is a different case
    // from a missing permission. The journey goes through both.
    await context.setGeolocation(null)
    await logIn(phone)
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await phone.tap('观看交底培训')
    // At eight times the speed, the minute of waiting below is enough for a film of up to eight
    // minutes.
    await phone.page.locator('video').evaluate((video: HTMLVideoElement) => {
      Object.assign(video, { muted: true, playbackRate: 8 })
    })
    await phone.page.getByText('已看完，可以开始任务').waitFor({ timeout: 60_000 })

    await phone.tap('开始任务')
    await phone.tap('同意')
    await phone.sees(/请到设置页面中开启定位权限/)
    await phone.tap('取消')
    // The browser now allows the location, but the position is still null. This second start
    // therefore ends in the advice to go into the open, not in the way to the settings.
    await context.grantPermissions(['camera', 'geolocation'])
    await phone.tap('开始任务')
    await phone.sees('【工单执行】申请获取位置权限')
    await phone.tap('同意')
    await phone.sees('请打开定位服务，走到开阔处再试')
    // The position comes well after the message, and nothing is tapped in between: the app has to
    // go on looking and notice it by itself.
    await new Promise((done) => setTimeout(done, 2000))
    await context.setGeolocation({ longitude: 120.7342, latitude: 31.2764, accuracy: 12 })
    await phone.sees('在签到范围内')
    // Indoors there is no position.
    await context.setGeolocation(null)
    await phone.tap('拍集体照')
    await phone.tap('同意')
    await phone.tap('同意并使用')
    await phone.tap('同意')
    await shutter(phone).tap()
    await phone.tap('核验通过')
    await phone.tap('签到')
    await phone.isAt('pages/page/suborder/sop2.0/sopWorkingReady')
    // The next start has no server to load from, so the app's files must be on the phone before
    // the server stops.
    await isKept(phone)

    server.troubled = true
    await server.stop()
    await phone.start()
    await phone.sees('没有网络，这里是上次的内容')
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    // He is at work, so his tasks come first.
    await phone.sees('任务进度')
    await phone.tap('继续任务')
    await phone.tap('拍照')
    await shutter(phone).tap()
    await shutter(phone).waitFor()
    // The shot was taken while the server was down. Nothing is tapped from here on, so the app has
    // to send the waiting photo of its own accord.
    await server.start()
    await expect.poll(() => photosOf(workOrderCode), { timeout: 90_000 }).toBe(1)
  },
)

journey('the back key closes what is open, and on a first page leaves the app at once', async (phone) => {
  await logIn(phone)
  // A page can't read the addresses in its own history, but the DevTools protocol can. Such a
  // session exists only in Chromium.
  const devtools = await phone.page.context().newCDPSession(phone.page)
  /** An installed app has nothing below it but what it laid there itself: that would take a press of its own. */
  const laid = async () => {
    const { currentIndex, entries } = await devtools.send('Page.getNavigationHistory')
    // Takes the entries below the current one and leaves out those ahead of it. With about:blank,
    // two pages of the app and currentIndex 2, the result is 1, since the blank page doesn't begin
    // with server.door.
    return entries.slice(0, currentIndex).filter(({ url }) => url.startsWith(server.door)).length
  }
  for (const page of ['工单', '我的']) await phone.tap(page)
  expect(await laid()).toBe(0)
  for (const page of ['系统设置', '关于我们']) await phone.tap(page)
  await phone.back()
  await phone.isAt('pages/page/personal/setting/setting')
  await phone.back()
  await phone.isAt('pages/page/personal/personalCenter/index')
  // Going back through the history is asynchronous, so the count may settle a moment after the
  // page has changed.
  await expect.poll(laid).toBe(0)

  await phone.tap(/沟通$/)
  await phone.tap('同意并使用')
  await phone.tap('新建')
  await phone.sees('发起会议')
  // With the menu open, this press may only close it: the chat page must still be there
  // afterwards.
  await phone.back()
  await phone.seesNot('发起会议')
  await phone.isAt('pages/page/im/home')
  await expect.poll(laid).toBe(0)
  // This is the browser's own step back. One step has to reach the blank page that was open before
  // the app.
  await phone.page.goBack()
  expect(phone.page.url()).toBe('about:blank')
})

journey(
  'the maker’s web pages, under a name of their own, know who comes, answer and are obeyed',
  async (phone) => {
    await logIn(phone)
    // Means the last iframe in the page and is looked up anew at each use, so the same locator
    // serves every web page opened below.
    const web = phone.page.frameLocator('iframe >> nth=-1')
    await phone.tap('AI问答')
    await phone.isAt('pages/page/webView/AIWebView')
    await web.getByText('没有网络怎么签到？').tap()
    await web.getByText(/^来源：/).waitFor()
    // This button belongs to the web page inside the frame, yet it is the app around it that has
    // to return to the workbench.
    await web.getByRole('button', { name: '返回' }).tap()
    await phone.isAt(workbench)
    for (const [group, tool, text] of [
      ['学习考核', '知行阁', /（.*01）$/],
      ['服务保障', '晴川严选', '购买'],
    ] as const) {
      await phone.tap(group)
      await phone.tap(tool)
      await phone.tap('同意并使用')
      await web.getByText(text).first().waitFor()
      // Each round must end where it began, because the next group is tapped there.
      await phone.back()
    }
  },
)

journey('a picture that another app shares is handed on in a chat', async (phone) => {
  await logIn(phone)
  await isKept(phone)
  // As Android does when the user picks 维途 in the list of apps.
  await phone.page.evaluate((photo) => {
    // Only plain data can be passed into the page, so the photo travels as base64. atob gives one
    // character per byte, and charCodeAt turns each back into its number from 0 to 255.
    const file = new File([Uint8Array.from(atob(photo), (sign) => sign.charCodeAt(0))], '照片.jpg', {
      type: 'image/jpeg',
    })
    // A file input takes its files only as a FileList, and a DataTransfer is the way for a script
    // to make one.
    const given = new DataTransfer()
    given.items.add(file)
    const form = Object.assign(document.createElement('form'), {
      action: '/share',
      method: 'POST',
      enctype: 'multipart/form-data',
    })
    const field = Object.assign(document.createElement('input'), {
      type: 'file',
      name: 'picture',
      files: given.files,
    })
    form.append(field)
    // The browser doesn't submit a form that stands outside the document.
    document.body.append(form)
    form.submit()
  }, readFileSync('tests/photo.jpg').toString('base64'))
  await phone.tap('同意并使用')
  await phone.isAt('pages/page/im/pages/chat/forwardMessage')
})

async function onTheRoof(phone: Phone): Promise<void> {
  const site = '屋顶光伏三号机房'
  const { workOrderCode } = await atWork(server, site)
  await logIn(phone)
  // He looks at nothing but the workbench.
  await expect
    .poll(async () => (await server.heard('getSopList')).length, { timeout: 60_000 })
    .toBeGreaterThan(1)
  await expect.poll(async () => (await server.heard('getWaterMarkConfig')).length).toBeGreaterThan(0)
  await isKept(phone)

  server.troubled = true
  await server.stop()
  await phone.start()
  await phone.isAt(workbench)
  await phone.tap('执行中')
  await phone.tap(new RegExp(site))
  await phone.tap('工牌')
  await phone.page.getByRole('img', { name: /的照片$/ }).waitFor()
  await phone.back()
  await phone.tap('任务清单')
  await phone.tap('进场前准备')
  await phone.tap('拍照')
  await shutter(phone).tap()
  await shutter(phone).waitFor()
  await phone.tap('关闭')
  await phone.sees('待上传')

  // The server is still down at this second start, so the waiting photo has to outlive a restart
  // before it can be sent.
  await phone.start()
  await phone.isAt(workbench)
  await server.start()
  await expect.poll(() => photosOf(workOrderCode), { timeout: 90_000 }).toBe(1)
}

journey('an Android phone starts on a roof without a signal, opens new pages and keeps a photo', onTheRoof)
journey('and so does an iPhone whose browser writes files only beside the page', onTheRoof, { old: true })

async function crashesWhileFilming(phone: Phone): Promise<void> {
  const site = '屋顶光伏三号机房'
  const { workOrderCode } = await atWork(server, site)
  await logIn(phone)
  await openRecorder(phone, site)
  await phone.tap('开始拍摄')
  // Waits until between five and nine seconds are filmed. The crash then comes without a proper
  // end of the recording, so what is found later must have been stored while he was filming.
  await phone.sees(/0:0[5-9] \/ 1:00/)
  await phone.crash()
  await phone.start()
  await openRecorder(phone, site)
  await phone.sees('上次拍的视频，还没有使用')
  const player = phone.page.getByRole('dialog', { name: '拍视频' }).locator('video[controls]')
  await player.evaluate((film: HTMLVideoElement) => film.play())
  // A player could appear for a broken film, too. Only a time beyond one second shows that it can
  // be played.
  await expect
    .poll(() => player.evaluate((film: HTMLVideoElement) => film.currentTime), { timeout: 10_000 })
    .toBeGreaterThan(1)
  await phone.tap('使用视频')
  await expect.poll(() => photosOf(workOrderCode), { timeout: 90_000 }).toBe(1)
}

journey('a crash while an engineer films leaves what he has filmed until then', crashesWhileFilming)
journey('and so it does on an iPhone', crashesWhileFilming, { old: true })

journey('what a bad line broke off at the first visit comes with the network', async (phone) => {
  const come = () => phone.page.evaluate(async () => (await (await caches.open('app')).keys()).length)
  // Looks every 20 milliseconds so that the server can be stopped in the midst of the download,
  // with more than 50 files stored and the rest still to come.
  await expect.poll(come, { interval: 20 }).toBeGreaterThan(50)
  server.troubled = true
  await server.stop()
  const tries = () =>
    phone.page.evaluate(async () => !!(await navigator.serviceWorker.getRegistration())?.installing)
  // The broken attempt has to be over before the server returns, or it might simply carry on.
  // Without a registration the answer is false as well.
  await expect.poll(tries).toBe(false)
  await server.start()
  // Stopping the server doesn't change what the browser thinks of its network, so it sends no such
  // event itself.
  await phone.page.evaluate(() => dispatchEvent(new Event('online')))
  await isKept(phone)
})

journey(
  'where a browser keeps no files, a page that went with a release is there after a new start',
  async (phone) => {
    await logIn(phone)
    for (const step of ['我的', '系统设置']) await phone.tap(step)
    real.release('注销后不能恢复', '注销以后不能恢复')
    // What isn't there any more can't be loaded.
    server.troubled = true
    // He hasn't been on this page yet, so its file is asked for only now, when the release has
    // replaced it.
    await phone.tap('账号安全管理')
    await phone.sees('维途有新版本')
    await phone.tap('重新打开')
    await phone.sees('注销以后不能恢复')
    // The page that couldn't be loaded belongs to this journey, so the problems noted on the way
    // are dropped.
    phone.problems.length = 0
  },
  { keeps: false },
)

journey(
  'a new version takes no words and no pages from who has the app open, and is there at the next start',
  async (phone) => {
    await logIn(phone)
    await isKept(phone, { whole: true })
    for (const step of ['我的', '系统设置', '账号安全管理', '手机号']) await phone.tap(step)
    await phone.type('请输入新手机号', '13912345678')

    const end = real.release('撤回隐私政策授权', '收回隐私政策授权')
    // Makes the browser look for a new service worker now instead of at some later visit.
    await phone.page.evaluate(async () => (await navigator.serviceWorker.ready).update())
    // Reads the start page as the cache holds it, not as the window shows it. The function runs in
    // the page and can't see the variables here, so the mark of the new version is passed in.
    const names = () =>
      phone.page.evaluate(async (end) => (await (await caches.match('/'))!.text()).includes(end), end)
    await expect.poll(names, { timeout: 60_000 }).toBe(true)

    expect(await phone.field('请输入新手机号').inputValue()).toBe('13912345678')
    await phone.back()
    await phone.isAt('pages/page/personal/setting/accountSecurity')
    await phone.back()
    await phone.tap('关于我们')
    // The new version is already stored, yet a page first opened now must still show the old
    // words, as it belongs to the version that is running.
    await phone.sees('撤回隐私政策授权')
    await phone.start()
    for (const step of ['我的', '系统设置', '关于我们']) await phone.tap(step)
    await phone.sees('收回隐私政策授权')

    // A second window takes the phone over, and would not find another one.
    const second = await phone.page.context().newPage()
    await second.goto(server.door)
    await phone.sees('维途已在另一个窗口打开')
    await phone.tap('在这里使用')
    await phone.isAt(workbench)
  },
)

journey(
  'what came while the phone was dark is there when he takes it out, and leads to its order',
  async (phone) => {
    const { orderCode } = await server.order('松涛图书馆新馆')
    await logIn(phone)
    await phone.sees('新的安装工单')
    const takeOut = await phone.pocket()
    await server.turn('step', { step: 'lock', record: orderCode })
    // A dark screen shows nothing that could be waited for, so a fixed time has to pass.
    await new Promise((done) => setTimeout(done, 7000))
    await takeOut()
    await phone.tap(/请暂勿进场/)
    await phone.isAt('pages/page/suborder/list/serviceDetails')
  },
)

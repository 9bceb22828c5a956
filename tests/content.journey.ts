/*
 * Takes a post and a question from writing to their readers, with an author on one phone and a
 * colleague on the other. The server plays the moderator: what was handed in is found by its
 * number and judged by a step, and the other phone looks for it after that. The first journey also
 * disturbs the way there with refused uploads, a restart and a lost answer, and ends with the post
 * taken down. Small helpers cover the pen, the sliding row and the number.
 */
import { expect } from 'vitest'
import { insertCommunityWiki } from '@/api/content'
import { journey } from './journey'
import type { Phone } from './phone'
import type { Server } from './server'

/** The pen at the edge of the page, which may have tucked itself in. */
const takePen = (phone: Phone) =>
  phone.page
    .getByRole('button', { name: '发布', exact: true })
    .filter({ visible: true })
    .last()
    .tap({ position: { x: 20, y: 20 } })

/** A row slides to the left under the finger; one that was just drawn anew wants another try. */
async function slide(phone: Phone, text: string, offers: string) {
  // This looks once and doesn't wait, which leaves the waiting to the poll below.
  const offered = () => phone.find(offers).isVisible()
  // A round pushes the row just when the action isn't in sight yet, then looks again; a second
  // passes between rounds.
  await expect
    .poll(async () => (await offered()) || (await push(phone, text), await offered()), { interval: 1000 })
    .toBe(true)
}
/**
 * Drags from 70 to 30 percent of the width: in a row 400 wide that starts at 0, from 280 to 120.
 * The text has to fit a single visible row, since measuring fails on several.
 */
async function push(phone: Phone, text: string) {
  const row = phone.page.locator('.swipe-row', { hasText: text }).filter({ visible: true })
  const { x, y, width } = (await row.boundingBox())!
  const { mouse } = phone.page
  await mouse.move(x + width * 0.7, y + 20)
  await mouse.down()
  // Five moves on the way let the page follow a drag, where a single one would be a jump.
  await mouse.move(x + width * 0.3, y + 22, { steps: 5 })
  await mouse.up()
}

/** The number under which the server keeps what was handed in last. */
const numberOf = async (server: Server, endpoint: string) =>
  String((await server.heard(endpoint)).at(-1)!.answer!.data)

journey(
  'a post with nine photos stands there once, whatever the network does, until its author takes it down',
  async ({ phone, another, server }) => {
    const title = '卡住的翼闸，十分钟修好'
    await phone.logIn('01')
    await phone.tap(/社区$/)
    await phone.sees('澜图维途社区公约')
    await phone.tap('同意')
    await takePen(phone)
    await phone.sees('可发布以下内容')
    await phone.tap(/发动态/)
    await phone.type('标题', title)
    await phone.type('正文', '限位开关里进了沙子，清理后重新校零。')
    await phone.tap('门禁通行')
    await phone.fillAlbum(9)
    // Two uploads are refused, enough for the failure to show; the restart that follows then has
    // to bring the draft back.
    await server.turn('fault', { key: 'uploadPicture', as: 'refuse', times: 2 })
    await phone.tap('0/9')
    await phone.tap('从相册中选择')
    await phone.tap('下一步')
    await phone.sees('上传失败')

    await phone.start()
    await phone.tap(/社区$/)
    await takePen(phone)
    await phone.tap(/发动态/)
    // The title comes back a moment after the page is there, so it is polled.
    await expect.poll(() => phone.field('标题').inputValue()).toBe(title)
    await phone.tap('门禁与通行')
    await phone.losesAnswer(insertCommunityWiki)
    const send = phone.page.getByRole('button', { name: '发布' }).filter({ visible: true }).last()
    await send.tap()
    // The second tap waits until the first request has been heard and the button is free again;
    // otherwise it might not be a second request at all.
    await expect.poll(async () => (await server.heard('insertCommunityWiki')).length).toBe(1)
    await expect.poll(() => send.isEnabled()).toBe(true)
    await send.tap()
    await phone.isAt('pages/page/ecologicalCommunity/ecologicalCommunity')

    const number = await numberOf(server, 'insertCommunityWiki')
    await phone.tap('我的')
    await phone.tap('我的发布')
    await phone.sees('审核中')
    // Sent twice, listed once.
    expect(await phone.page.getByText(title).filter({ visible: true }).count()).toBe(1)
    // The post is still under review here; the colleague searches for it after this verdict.
    await server.turn('step', { step: 'judgePost', record: number, passed: true })

    const other = await another()
    await other.logIn('00')
    await other.tap(/社区$/)
    await other.sees('澜图维途社区公约')
    await other.tap('同意')
    await other.tap(/^搜索/)
    await other.type('搜索内容、沙龙', '十分钟修好')
    await other.tap('搜索')
    await other.tap(title)
    await other.tap('加入圈子')
    await other.sees('限位开关里进了沙子')
    // One digit fits, so this counts 图片1 to 图片9.
    expect(await other.page.getByRole('button', { name: /^图片\d$/ }).count()).toBe(9)
    await other.tap('收藏')
    await expect.poll(async () => (await server.heard('collect')).length).toBe(1)
    await other.tap('说说您的看法')
    await other.type('说说您的看法', '照着做，我们这边两台都好了，谢谢分享')
    await other.fillAlbum(1)
    await other.tap('0/9')
    await other.tap('从手机相册选择')
    await other.tap('下一步')
    await other.tap('发送')
    await other.sees('我们这边两台都好了')

    await phone.back()
    await phone.tap('我的发布')
    await phone.sees('发布成功')
    const row = phone.page.locator('.swipe-row', { hasText: title }).filter({ visible: true })
    // The colleague's comment has to be counted in the row before it is slid, which also shows
    // that the list is up to date.
    await row.getByLabel('1 条评论').waitFor()
    await slide(phone, title, '下架')
    await phone.tap('下架')
    await phone.sees('已下架')

    // The colleague had the post open when it was taken down; he meets it again among his
    // favourites, marked, and opening it tells him so.
    await other.back()
    await other.isAt('pages/page/ecologicalCommunity/commonSearch')
    await other.back()
    await other.tap('我的')
    await other.tap('我的收藏')
    await other.sees('已下架')
    await other.tap(title)
    await other.sees('该内容已下架')
  },
  240,
)

journey(
  'a newcomer joins a circle and asks, a colleague answers, and both find it under their own',
  async ({ phone, another, server }) => {
    const question = '云台摄像机上电后一直转圈，是坏了吗'
    await phone.logIn('16', { terms: true })
    await phone.sees('澜图维途社区公约')
    await phone.tap('同意')
    await takePen(phone)
    await phone.tap(/去提问/)
    await phone.sees('先加入一个圈子')
    await phone.tap('去加入')
    await phone.sees('视频监控实战')
    await phone.page
      .getByRole('button', { name: '加入', exact: true })
      .filter({ visible: true })
      .first()
      .tap()
    await phone.sees('加入成功')
    await phone.back()
    // His circle is chosen for him, and what it is about.
    await phone.isAt('pages/page/ecologicalCommunity/releasePage')
    await phone.type('问题', question)
    // Nothing may begin with 还差 any more, although he has typed the question and chosen nothing by
    // hand.
    await phone.seesNot(/^还差/)
    await phone.page.getByRole('button', { name: '发布', exact: true }).filter({ visible: true }).last().tap()
    await phone.isAt('pages/page/ecologicalCommunity/ecologicalCommunity')
    await server.turn('step', {
      step: 'judgePost',
      passed: true,
      record: await numberOf(server, 'insertCommunityQuestion'),
    })

    const other = await another()
    await other.logIn('01')
    await other.tap(/社区$/)
    await other.sees('澜图维途社区公约')
    await other.tap('同意')
    await other.tap(/^搜索/)
    await other.type('搜索内容、沙龙', '一直转圈')
    await other.tap('搜索')
    await other.tap('问答')
    // The question serves as a pattern so that the entry may hold more text around it; it has no
    // characters that mean something in a pattern.
    await other.tap(new RegExp(question))
    await other.tap('我来回答')
    await other.type('回答', '多半在自检。等两分钟还转，就查供电够不够。')
    await other.tap('发布')
    // Being back on this page comes first, because the number of the answer is read right after it
    // without waiting.
    await other.isAt('pages/page/knowledge/articleDetailOfFile')
    await server.turn('step', {
      step: 'judgeAnswer',
      passed: true,
      record: await numberOf(server, 'questionsReply'),
    })
    await other.back()
    await other.isAt('pages/page/ecologicalCommunity/commonSearch')
    await other.back()
    await other.tap('我的')
    await other.tap('我的发布')
    await other.tap('回复')
    await other.sees('多半在自检')

    await phone.tap('我的')
    await phone.tap('我的发布')
    await phone.tap('提问')
    await phone.sees('发布成功')
    // The answer stands in the asker's own list, so he needn't open the question to find it.
    await phone.sees('多半在自检')
  },
  240,
)

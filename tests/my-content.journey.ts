/*
 * Covers what a user keeps for himself: his complaints and his favourites. In the first journey a
 * complaint is saved as a draft, reopened from the list and handed in, and the server then plays
 * those who take, answer and end it. The second opens an entry under each tab, then moves, shares
 * and deletes one message, which `saved` finds and `hold` presses until its menu appears.
 */
import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

journey(
  'a complaint is drafted, handed in from the list, answered and finished',
  async ({ phone, server }) => {
    const text = '工长多次辱骂施工人员，还要求没有防护就登高。'
    await phone.logIn('01')
    await phone.tap('我的')
    await phone.tap('投诉与建议')
    await phone.tap(/投诉\/举报/)
    await phone.tap('服务态度')
    await phone.type('反馈描述', text)
    await phone.fillAlbum(1)
    await phone.tap('0/9')
    await phone.tap('从手机相册选择')
    await phone.tap('同意')
    await phone.sees('1/9')
    await phone.tap('保存草稿')
    await phone.sees('保存成功')
    await phone.isAt('pages/page/personal/personalCenter/index')

    await phone.tap('投诉与建议')
    await phone.tap('我的反馈记录')
    await phone.tap('投诉/举报')
    await phone.tap(text)
    await phone.isAt('pages/page/knowledge/draft')
    await expect.poll(() => phone.field('反馈描述').inputValue()).toBe(text)
    await phone.tap('提交')
    await phone.sees('提交成功')
    await phone.isAt('pages/page/knowledge/problemList')
    // Draft and submission go through the same call, so the first one heard is the draft and the
    // second is what was handed in.
    const [draft, sent] = await server.heard('insertInformation')
    // The submission must carry the `keywords` of the draft and not new ones.
    expect(sent!.data).toMatchObject({ keywords: draft!.data.keywords, problemType: '1', acticleState: '1' })

    const record = String(sent!.data.id)
    // The steps are awaited one by one, so the complaint is taken before it is answered, and
    // answered before it ends. The phone opens it only after the last.
    for (const step of ['takeComplaint', 'answerComplaint', 'endComplaint'])
      await server.turn('step', { step, record })
    await phone.tap(text)
    await phone.sees('已完成')
    await phone.sees('罗青禾')
    await phone.sees('处理完成')
    // His own picture, and the one in the answer.
    await expect.poll(() => phone.page.locator('.app-picture.shown:visible').count()).toBe(2)
  },
)

/** A finger rests on a collected message until it is asked what to do with it. */
async function hold(phone: Phone, text: string | RegExp) {
  // Nothing may lie over it any more.
  await saved(phone, text).tap({ trial: true })
  // The corner is measured only after the trial tap has waited for the message to be still and
  // uncovered. The finger then goes 40 pixels right and 20 down from it, to land inside the
  // message.
  const { x, y } = (await saved(phone, text).boundingBox())!
  await phone.page.mouse.move(x + 40, y + 20)
  // The button stays down until the menu is seen. Let go sooner, it would be an ordinary tap.
  await phone.page.mouse.down()
  await phone.sees('修改分组')
  await phone.page.mouse.up()
}
/**
 * Of several visible messages with the text the first is taken. `hold` can use this constant
 * although it stands above, because it is called only after the file has been evaluated.
 */
const saved = (phone: Phone, text: string | RegExp) =>
  phone.page.locator('.saved', { hasText: text }).filter({ visible: true }).first()

journey(
  'collected messages are sorted into groups, shared and deleted; each tab of the favourites opens its page',
  async ({ phone }) => {
    await phone.logIn('01')
    await phone.tap('我的')
    await phone.tap('我的收藏')
    // Five tabs lead to four pages, as 图文 and 问答 share one.
    const pages = {
      图文: 'pages/page/knowledge/articleDetailOfFile',
      视频: 'pages/page/knowledge/videoDetailOfFile',
      课程: 'pages/page/ecologicalCommunity/courseDetail',
      问答: 'pages/page/knowledge/articleDetailOfFile',
      资料: 'pages/page/ecologicalCommunity/dataDetail',
    }
    for (const [tab, address] of Object.entries(pages)) {
      await phone.tap(tab)
      await phone.page.locator('article > .main').filter({ visible: true }).first().tap()
      await phone.isAt(address)
      await phone.back()
      // The next tab can be tapped only from here, so each round has to end on the favourites.
      await phone.isAt('pages/page/personal/myFunctions/myCollect/index')
    }

    const note = /借，押身份证。/
    await phone.tap('消息')
    await phone.sees('默认分组')
    await phone.type('请输入关键词', '押身份证。')
    await phone.tap('搜索')
    await phone.tap('全部分组')
    await phone.tap('新建分组')
    await phone.type('最多15个字', '工具')
    await phone.tap('确定')
    await phone.sees('新增分组成功')
    await hold(phone, note)
    await phone.tap('修改分组')
    await phone.tap('工具')
    await phone.sees('修改分组成功')
    // The moved message must leave the list in view and then turn up under its new group.
    await phone.seesNot(note)
    await phone.tap('工具')
    await phone.sees(note)
    await hold(phone, note)
    await phone.tap('分享')
    await phone.tap('同意并使用')
    await phone.tap('沈慕白')
    await phone.tap(/^确定/)
    await phone.tap('发送')
    await phone.isAt('pages/page/personal/myFunctions/myCollect/index')
    // Sharing leaves the message among the favourites, so it can be held once more, now to delete
    // it.
    await hold(phone, note)
    await phone.tap('删除')
    await phone.sees('请问是否删除收藏？')
    await phone.tap('确认')
    await phone.sees('删除收藏成功')
    await phone.seesNot(note)
  },
)

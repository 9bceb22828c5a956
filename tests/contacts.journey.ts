/*
 * Follows one team through its whole life on three phones, with the server as the fourth party
 * that causes faults. The phone of 01 founds and manages the team, 00 proposes a new member and
 * later inherits it, and 02 is that member. What is set early decides what is seen late, so the
 * order matters. At the end the same people found a team again, which must not be mistaken for the
 * old one.
 */
import { expect } from 'vitest'
import { createGroupChat } from '../src/api/im'
import { journey } from './journey'

journey(
  'a team is opened once, takes in a fourth by approval, changes hands and ends',
  async ({ phone, another, server }) => {
    const [owner, fourth] = [await another(), await another()]
    await phone.logIn('01')
    await owner.logIn('00')
    await fourth.logIn('02')
    for (const one of [phone, owner, fourth]) {
      await one.tap(/沟通$/)
      await one.tap('同意并使用')
    }

    // The answer gets lost, and the second tap makes no second team.
    const openTeam = async (meanwhile?: () => Promise<unknown>) => {
      await phone.tap('新建')
      await phone.tap('新建群聊')
      for (const name of ['沈慕白', '宋知行']) await phone.tap(name)
      await phone.losesAnswer(createGroupChat)
      await phone.tap('确定(2)')
      await phone.sees('确定(2)')
      await meanwhile?.()
      await phone.tap('确定(2)')
    }
    await openTeam()
    await phone.isAt('pages/page/im/pages/chat/index')
    // Two requests were heard, yet the name may stand just once in the owner's list below.
    expect(await server.heard('createGroupChat')).toHaveLength(2)
    const name = '陆远航、沈慕白、宋知行'
    await owner.sees(name)
    expect(await owner.page.getByText(name, { exact: true }).filter({ visible: true }).count()).toBe(1)
    await phone.type('消息', '先说一声')
    await phone.tap('发送')

    await phone.tap('聊天设置')
    await phone.tap('群管理')
    await phone.page.getByRole('switch', { name: '进群验证' }).tap()
    await phone.page.getByRole('switch', { name: '新成员可查看聊天记录' }).tap()
    const off = phone.page.getByRole('switch', { name: '新成员可查看聊天记录' })
    // The switch has to be off before the fourth comes in, since he is expected not to find what
    // was written earlier.
    await expect.poll(() => off.getAttribute('aria-checked')).toBe('false')

    // 00 asks for a fourth; 01 lets him in, at the second try.
    await owner.tap(name)
    await owner.tap('聊天设置')
    await owner.tap('添加群成员')
    await owner.tap('顾清和')
    await owner.tap('确定(1)')
    await owner.isAt('pages/page/im/pages/chat/index')
    await phone.tap('进群申请')
    // One failure is ordered, so the first approval fails and the tap after it goes through.
    await server.turn('fault', { key: 'inviteTeamMembers', as: '500', times: 1 })
    await phone.tap('通过')
    await phone.tap('重新加入群聊')
    await phone.seesNot('重新加入群聊')
    await fourth.tap(name)
    await fourth.sees(/加入群聊/)
    await fourth.seesNot('先说一声')

    // It is told something, and handed over.
    await phone.back()
    await phone.isAt('pages/page/im/pages/group/set/group-manage')
    await phone.back()
    await phone.isAt('pages/page/im/pages/group/set/index')
    await phone.tap('群公告')
    await phone.tap('新建群公告')
    // Space, & and # have a meaning in an address; a text passed on there without escaping would
    // arrive cut short.
    await phone.type('群公告', '周五 & 周六停电 #2')
    await phone.reload()
    await phone.tap('发布')
    await phone.tap('发布到群聊并置顶公告')
    await phone.isAt('pages/page/im/pages/chat/index')
    await fourth.sees('周五 & 周六停电 #2')
    await phone.seesNot('去确认')
    await phone.tap('聊天设置')
    await phone.tap('群管理')
    await phone.tap('转让群主')
    await phone.tap('沈慕白')
    await phone.tap('确认')
    // Who no longer manages it has nothing to do there.
    await phone.isAt('pages/page/im/pages/group/set/index')
    await phone.tap('退出群聊')
    await phone.tap('确定')
    await phone.isAt('pages/page/im/home')

    await fourth.tap('聊天设置')
    await fourth.tap('群公告')
    await fourth.sees('周五 & 周六停电 #2')
    await owner.tap('聊天设置')
    await owner.tap('解散群组')
    await owner.tap('确定')
    await owner.isAt('pages/page/im/home')
    await fourth.tap('确定')
    await fourth.isAt('pages/page/im/home')
    await fourth.seesNot(name)

    // The next team of the same people is dissolved before its owner has heard of it.
    await openTeam(() => server.turn('chat', { as: 'im01', in: name, do: 'dismiss' }))
    await phone.isAt('pages/page/im/pages/chat/index')
    await phone.type('消息', '这是新的群')
    await phone.tap('发送')
    await owner.sees('这是新的群')
  },
  240,
)

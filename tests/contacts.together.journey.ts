/*
 * Lets two managers edit the same notice at once and checks that the later one can't overwrite the
 * earlier unread. The first phone founds the team and makes the second a manager; then both open
 * the editor on the same text, and their publishing is interleaved by hand.
 */
import { journey } from './journey'
import type { Phone } from './phone'

const EDITOR = 'pages/page/im/pages/group/set/group-notice-add'
const NOTICES = 'pages/page/im/pages/group/set/group-notice'

journey(
  'of two managers who change one notice, the second reads what the first has written',
  async ({ phone, another }) => {
    const other = await another()
    await phone.logIn('01')
    await other.logIn('00')
    for (const one of [phone, other]) {
      await one.tap(/沟通$/)
      await one.tap('同意并使用')
    }
    await phone.tap('新建')
    await phone.tap('新建群聊')
    for (const name of ['沈慕白', '宋知行']) await phone.tap(name)
    await phone.tap('确定(2)')
    await phone.isAt('pages/page/im/pages/chat/index')
    await phone.tap('聊天设置')
    await phone.tap('群管理')
    await phone.tap('添加管理员')
    await phone.tap('沈慕白')
    await phone.tap('确定(1)')
    await phone.isAt('pages/page/im/pages/group/set/group-manage')
    await phone.back()
    await phone.tap('群公告')
    await phone.tap('新建群公告')
    // Expects the editor to be open already.
    const publish = async (one: Phone, text: string) => {
      await one.type('群公告', text)
      await one.tap('发布')
      await one.tap('仅发布公告，不发送到群聊')
    }
    await publish(phone, '周五停电')

    await other.tap('陆远航、沈慕白、宋知行')
    await other.tap('聊天设置')
    await other.tap('群公告')
    // Both are in the editor before either publishes, so both start from 周五停电.
    for (const one of [phone, other]) {
      await one.isAt(NOTICES)
      await one.tap('更多')
      await one.tap('编辑')
      await one.isAt(EDITOR)
    }
    await other.type('群公告', '周五停电，八点集合')
    await publish(phone, '周五停电，带发电机')
    await phone.isAt(NOTICES)
    // This one is held back and shows the colleague's text; the editor stays open, and publishing
    // again after 知道了 goes through.
    await publish(other, '周五停电，八点集合')
    await other.sees(/同事改为“周五停电，带发电机”/)
    await other.tap('知道了')
    await other.seesNot('知道了')
    await publish(other, '周五停电，带发电机，八点集合')
    await other.isAt(NOTICES)
    await phone.sees('周五停电，带发电机，八点集合')
  },
  180,
)

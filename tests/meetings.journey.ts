/*
 * Takes two phones through one meeting: the first opens it, and the second enters with the number
 * read from the first one's call window. The second can therefore start only when the first is in
 * the call.
 */
import { journey } from './journey'

journey(
  'a meeting begins by its name, somebody else joins by its number, and both see each other',
  async ({ phone, another }) => {
    const other = await another()
    await phone.logIn('00')
    await phone.tap('服务保障')
    await phone.tap('视频会议')
    await phone.tap('发起会议')
    await phone.type('请输入会议名称', '松涛馆进场协调')
    await phone.tap('开始会议')
    await phone.sees('隐私政策概要')
    await phone.tap('同意并使用')
    await phone.isAt('pages/page/workspace/videoMeeting/index')
    const told = phone.page.getByRole('dialog', { name: '通话' }).getByText(/^会议ID/)
    // A text without digits makes this throw here, so no wrong number is typed in later.
    const number = /\d+/.exec((await told.textContent())!)![0]
    // The call is only folded away and must go on, since the other phone looks for its picture
    // later.
    await phone.tap('收起')
    await phone.sees('松涛馆进场协调')

    await other.logIn('01')
    await other.tap('服务保障')
    await other.tap('视频会议')
    await other.tap('加入会议')
    await other.type('请输入会议ID', number)
    await other.page.getByRole('button', { name: '加入会议' }).last().tap()
    await other.sees('隐私政策概要')
    await other.tap('同意并使用')
    await other.seesMoving('沈慕白')
    await other.tap('挂断')
    await other.sees('松涛馆进场协调')
  },
  120,
)

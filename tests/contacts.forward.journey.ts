/*
 * Forwards a meeting from one phone and logs the receiver in afterwards, so he has to find it in
 * his list without having been there when it was sent.
 */
import { journey } from './journey'

journey('a meeting is forwarded to somebody, who finds it among his chats', async ({ phone, another }) => {
  await phone.logIn('00')
  for (const step of ['服务保障', '视频会议', '转发']) await phone.tap(step)
  await phone.sees('隐私政策概要')
  await phone.tap('同意并使用')
  await phone.isAt('pages/page/im/pages/chat/forwardMessage')
  await phone.tap('搜索')
  await phone.isAt('pages/page/im/pages/chat/forwardSearchPage')
  await phone.type('搜索', '陆远航')
  await phone.sees('联系人')
  await phone.tap('陆远航')
  await phone.tap('确认')
  await phone.isAt('pages/page/workspace/videoMeeting/index')

  const other = await another()
  await other.logIn('01')
  // The pattern is tied to the end, so the label may have something before it.
  await other.tap(/沟通$/)
  await other.sees('隐私政策概要')
  await other.tap('同意并使用')
  await other.sees(/登高作业线上答疑/)
})

/*
 * Checks which source the assistant finds for typical questions, asked as one fixed user. The
 * match depends on the wording of the guides and notices, so changing those texts can break a row
 * here.
 */
import { expect, test } from 'vitest'
import { playServer } from '../../testing'
import { who } from '../../who'
import { answerTo } from './answers'

await playServer()

// For '签到不了' only the pair 签到 remains. The guide on the range has it in title and text and scores
// 2 + 1 = 3, the one on missing networks only in its title, which gives 2. Rows with undefined
// expect too few matching pairs for any source.
test.each([
  ['签到提示超出范围怎么办？', '签到范围说明'],
  ['没有网络怎么签到？', '没有网络时怎么拍照和签到'],
  ['设备返修寄到哪里？', '设备返修步骤'],
  ['多久可以提现？', '提现与到账时间'],
  ['怎么成为工程师', '怎么成为工程师'],
  ['考试没通过可以再考吗', '认证、考试和补考'],
  ['签到不了', '签到范围说明'],
  ['考试没通过怎么办', '认证、考试和补考'],
  ['钱什么时候到账', '提现与到账时间'],
  ['忘记密码怎么办', '更换手机号和找回密码'],
  ['照片传不上去', '没有网络时怎么拍照和签到'],
  ['红灯常亮怎么办', '设备指示灯说明'],
  ['食堂今天吃什么', undefined],
  ['最佳工程师的奖金怎么发', undefined],
])('%s: %s', (question, title) => {
  const { source } = answerTo(question, who('13900000001')!)
  // The source's title wraps the guide's title in the name of the handbook, hence toContain.
  if (title) expect(source?.title).toContain(title)
  else expect(source).toBeUndefined()
})

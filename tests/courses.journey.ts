import { expect } from 'vitest'
import { submitExam } from '../src/api/knowledge'
import { journey } from './journey'
import type { Phone } from './phone'

/** Opens a course that has to be taken, from its tab. */
async function openMust(phone: Phone, name: string) {
  await phone.tap('学习')
  await phone.tap(new RegExp(`^${name}`))
  await phone.isAt('pages/page/ecologicalCommunity/courseIntroduce')
}

/** Answers with these words, one question after the other, up to the last one. */
async function answer(phone: Phone, answers: string[][]) {
  for (const [place, words] of answers.entries()) {
    await phone.sees(`第 ${place + 1} / 5 题`)
    for (const word of words) await phone.tap(word)
    if (place < 4) await phone.tap('下一题')
  }
}

const RIGHT = [
  ['提前电话确认时间'],
  ['铺好垫布', '告知将要断电', '说明大概需要多久'],
  ['错误'],
  ['记录下来，告诉他谁会回复'],
  ['正确'],
]

journey(
  'a film is learned through a killed app, and its exam brings one certificate, also when the answer is lost',
  async ({ phone, another, server }) => {
    await phone.logIn('01')
    await phone.tap('学习')
    await phone.sees('澜图维途社区公约与隐私说明')
    await phone.tap('同意')
    await openMust(phone, '客户服务规范')
    await phone.tap('立即报名')
    await phone.tap('开始学习')
    await phone.tap('播放视频')
    await phone.sees(/已学 [4-9]\d%/)

    // The phone clears the app away; he goes on where he was.
    await phone.start()
    await openMust(phone, '客户服务规范')
    await phone.tap('继续学习')
    await phone.sees(/已学 [4-9]\d%/)
    await phone.tap('播放视频')
    const second = () => phone.page.locator('video').evaluate((film: HTMLVideoElement) => film.currentTime)
    await expect.poll(second).toBeGreaterThan(5)
    await phone.sees('已学完')
    await phone.tap('去考试')

    await phone.tap('开始考试')
    await answer(phone, [['直接前往，节省时间'], [], ['错误'], [], []])
    await phone.tap('交卷')
    await phone.sees('还有 3 题没有作答，确定现在交卷吗？')
    await phone.page.getByRole('dialog').getByRole('button', { name: '交卷' }).tap()
    await phone.sees('很遗憾，考试未通过')

    await phone.tap('再考一次')
    await phone.tap('开始考试')
    await answer(phone, RIGHT.slice(0, 3))
    await phone.start()
    await openMust(phone, '客户服务规范')
    await phone.tap('去考试')
    await phone.tap('继续作答')
    await answer(phone, [[], ...RIGHT.slice(3)].slice(0, 0))
    await phone.tap('下一题')
    await phone.tap(RIGHT[3]![0]!)
    await phone.tap('下一题')
    await phone.tap(RIGHT[4]![0]!)
    await phone.losesAnswer(submitExam)
    const handIn = async () => {
      await phone.tap('交卷')
      await phone.sees('全部题目已作答，确定交卷吗？')
      await phone.page.getByRole('dialog').getByRole('button', { name: '交卷' }).tap()
    }
    await handIn()
    await expect.poll(async () => (await server.heard('submitExam')).length).toBe(2)
    await handIn()
    await phone.sees('恭喜您，考试通过')
    await phone.sees('您已获得“客户服务规范”证书')

    const office = await another()
    await office.logIn('00')
  },
  240,
)

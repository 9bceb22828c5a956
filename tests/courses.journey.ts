/*
 * Leads one learner from a film to a certificate, with the app restarted in the middle of the film
 * and again in the middle of the exam. The exam is handed in lost twice: once with a failing
 * paper, which turns out to have arrived, and once with the right answers, which are then sent
 * again. A second phone finally finds the result from the office's side.
 */
import { expect } from 'vitest'
import { submitExam } from '../src/api/courses'
import { journey } from './journey'
import type { Phone } from './phone'

/** Opens a certificate that has to be earned, from the list of 学习. */
async function openMust(phone: Phone, name: string) {
  await phone.tap(/学习$/)
  // The space is optional, so the name may stand right before 认证 or apart from it.
  await phone.tap(new RegExp(`^${name} ?认证`))
  await phone.isAt('pages/page/ecologicalCommunity/courseIntroduce')
}

/**
 * Numbers count from 1: from 4 with two entries answers questions 4 and 5, and skips the step to
 * the next after 5. An empty entry leaves its question open.
 */
async function answer(phone: Phone, from: number, answers: string[][]) {
  for (const [index, words] of answers.entries()) {
    await phone.sees(`第 ${from + index} / 5 题`)
    for (const word of words) await phone.tap(word)
    if (from + index < 5) await phone.tap('下一题')
  }
}

async function handIn(phone: Phone, asked: string) {
  await phone.tap('交卷')
  await phone.sees(asked)
  // The page has a button of the same name, so the one in the dialog is asked for.
  await phone.page.getByRole('dialog').getByRole('button', { name: '交卷' }).tap()
  await phone.seesNot(asked)
}

const RIGHT = [
  ['提前电话确认时间'],
  ['铺好垫布', '告知将要断电', '说明大概需要多久'],
  ['错误'],
  ['记录下来，告诉他谁会回复'],
  ['正确'],
]

journey(
  'a film is learned through a killed app, and its exam brings a certificate, also when the answer gets lost',
  async ({ phone, another, server }) => {
    await phone.logIn('01')
    await phone.tap(/学习$/)
    await phone.sees('澜图维途社区公约与隐私说明')
    await phone.tap('同意')
    await phone.seesNot('澜图维途社区公约与隐私说明')
    await openMust(phone, '客户服务规范')
    await phone.tap('立即报名')
    await phone.tap('开始学习')
    await phone.tap('播放视频')
    // This fits 40 to 99 percent, so the restart comes when the film is well begun but not
    // finished.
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
    // Questions 1 and 3 get an answer, 2, 4 and 5 don't, which makes the 3 that the dialog names.
    await answer(phone, 1, [['直接前往，节省时间'], [], ['错误'], [], []])
    await phone.losesAnswer(submitExam)
    await handIn(phone, '还有 3 题没有作答，确定现在交卷吗？')
    await phone.sees('还没有交上')
    // It had arrived: the next try begins anew.
    await phone.back()
    await phone.tap('未通过')
    await phone.sees('很遗憾，考试未通过')

    await phone.tap('再考一次')
    await phone.tap('开始考试')
    await answer(phone, 1, RIGHT.slice(0, 3))
    await phone.sees('第 4 / 5 题')
    await phone.start()
    await openMust(phone, '客户服务规范')
    await phone.tap('去考试')
    await phone.tap('继续作答')
    // The first three answers come from before the restart; without them this paper would be
    // incomplete and the dialog would say so.
    await answer(phone, 4, RIGHT.slice(3))
    await phone.losesAnswer(submitExam)
    await handIn(phone, '全部题目已作答，确定交卷吗？')
    // One request belongs to the failed paper and one to this; the repeat has to wait until the
    // second is heard.
    await expect.poll(async () => (await server.heard('submitExam')).length).toBe(2)
    await handIn(phone, '全部题目已作答，确定交卷吗？')
    await phone.sees('恭喜您，考试通过')
    await phone.sees('您已获得“客户服务规范”证书')
    const badge = await server.heard('countNotPassBasicCert')
    expect(badge.at(-1)!.answer).toMatchObject({ data: 1 })

    const office = await another()
    await office.logIn('00')
    await office.tap('我的')
    await office.tap(/^陆远航/)
    await office.isAt('pages/page/personal/myFunctions/myCourse/index')
    await office.tap('认证考试')
    await office.tap('已通过')
    await office.sees('客户服务规范')
    await office.seesNot('去学习')
  },
  240,
)

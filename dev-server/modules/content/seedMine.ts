/*
 * Gives one account content in each state that its own pages can show, along with favourites and
 * complaints. The first seed needs the general posts to exist, because the answers and favourites
 * are attached to posts by others. The second is independent of it and takes complaints through
 * their steps. Both use `at` to run each step at a time in the past, so that the records get
 * believable dates.
 */
import { CONTENT } from '../../../src/api/records/content'
import { DAY, HOUR } from '../../../src/lib/time'
import type { ProblemType } from '../../../src/api/records/complaint'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { who } from '../../who'
import { circles } from '../community'
import { madeFile } from '../files'
import { addStoredComment, contentFile } from './comments'
import { addComplaint, note, submit } from './complaints'
import { filmOf } from './films'
import { addPost, htmlOf, postsFor, type Post, type State } from './posts'
import { answer } from './steps'

/**
 * Matches the three answers below by position, so both lists need the same length.
 */
const ANSWERED = ['published', 'review', 'failed'] as const
/**
 * Only a refused post or answer has a reason; for other states nothing is added.
 */
const refused = (state: State) => (state === 'failed' ? { refusal: '与现场工作无关或含有广告' } : {})

/** Posts, favourites and complaints of 13900000001, in every state. */
seed('ownContent', ['posts'], () => {
  const me = who('13900000001')!
  const photo = (title: string, scene: 'roof' | 'turnstile') =>
    contentFile(madeFile(`${title}.jpg`, { picture: { scene, title, hue: 150, taken: true } }))
  const cover = photo('屋面走线', 'roof')
  const gate = photo('翼闸拆装', 'turnstile')
  // Three films share these fields. The cover comes last, so it wins over one from `filmOf`.
  const film = { ...filmOf({ film: 'inverter' }), cover }
  const circleNo = circles.all()[0]!.id
  // `days` is the age of the post. `more` is spread last, so it can replace the empty text and the
  // other defaults.
  const post = (days: number, kind: Post['kind'], state: State, title: string, more: Partial<Post> = {}) =>
    at(now() - days * DAY, () =>
      addPost(me, { kind, state, title, text: '', categoryId: '8', circleNo, ...refused(state), ...more }),
    )

  // Arguments after the text become the pictures; without them the article has none.
  const article = (days: number, state: State, title: string, words: string, ...pictures: (typeof cover)[]) =>
    post(days, '0', state, title, { text: htmlOf(words), pictures })
  const gates = '翼闸拆开以后先清理限位开关，再校零。附上这次处理的照片，按顺序看就能照着做。'
  article(1, 'review', '卡住的翼闸是怎样修好的', gates, gate)
  const roofs = '彩钢瓦用夹具，水泥屋面用配重块，瓦屋面用挂钩，都不用打孔。线管每隔一米固定一次。'
  article(9, 'published', '屋面走线的三种固定办法', roofs, cover)
  article(30, 'down', '老型号录像机的恢复步骤', '断电后按住复位键再上电，等指示灯闪三下松开。')
  article(31, 'failed', '现场随手记', '今天跑了三个点，都很顺利。')
  post(2, '2', 'review', '翼闸拆装全过程', { ...filmOf({ film: 'turnstile' }), cover: gate })
  post(12, '2', 'published', '屋面走线演示', film)
  post(33, '2', 'down', '旧款支架安装', film)
  post(34, '2', 'failed', '试拍一段', film)
  const ask = (days: number, state: State, title: string, text: string) =>
    post(days, '1', state, title, { text })
  ask(3, 'review', '精装大堂不能开槽，网线怎么走？', '物业要求不能在墙面开槽，有没有别的走线办法？')
  ask(14, 'published', '屋面支架和防水层冲突怎么办？', '屋面刚做过防水，业主不让打孔，支架怎样固定？')
  ask(35, 'failed', '这个问题有人遇到过吗？', '如题，急。')
  // All five data packages below share this one file.
  const file = madeFile('屋面走线检查表.xlsx', {
    excel: [
      ['项目', '结果'],
      ['固定间距', '合格'],
    ],
  }).attachCode
  // States and names belong together by position. The packages are 4, 9, 14, 19 and 24 days old,
  // and the first isn't submitted yet.
  const states = ['new', 'review', 'published', 'down', 'failed'] as const
  const names = ['点位照片整理', '翼闸校零步骤', '屋面走线检查表', '旧款支架尺寸', '临时资料']
  names.forEach((name, index) =>
    post(4 + index * 5, '5', states[index]!, name, { file, text: htmlOf('现场整理，供参考。') }),
  )

  // Without `own` or `kept`, `postsFor` finds only published posts. Those that he wrote, even as
  // second author, are left out.
  const others = (kind: string) => postsFor(me, { kind }).filter(({ authors }) => !authors.includes(me.id))
  const questions = others('1')
  const answers = ['说明书最后两页就有，照着做就行。', '要看型号，您把铭牌拍一张发上来。', '同问。']
  // Answers the questions at 0, 3 and 6, so there must be at least seven by others. The answers
  // are 6, 12 and 18 hours old.
  answers.forEach((words, index) =>
    at(now() - (index + 1) * 6 * HOUR, () =>
      addStoredComment(me, questions[index * 3]!.id, words, {
        state: ANSWERED[index]!,
        ...refused(ANSWERED[index]!),
      }),
    ),
  )

  // Saves up to 40 posts of each kind, eleven hours apart, so the last is 440 hours old. At least
  // four articles are needed, as the fourth is taken down afterwards.
  for (const kind of [CONTENT.article, CONTENT.question, CONTENT.film, CONTENT.dataPackage])
    for (const [index, one] of others(kind).slice(0, 40).entries())
      one.kept = [...one.kept, { userId: me.id, time: now() - (index + 1) * 11 * HOUR }]
  // One of the favourites was taken down since.
  postsFor(me, { kind: CONTENT.article, kept: true })[3]!.state = 'down'
})

seed('complaints', ['accounts', 'files'], () => {
  const me = who('13900000001')!
  // With 0 steps the complaint is only added, with 1 it is also submitted, and with 2 it is taken
  // on as well. The state is set after `submit`, so that "2" is what remains.
  const complain = (days: number, problemType: ProblemType, text: string, steps: number, keywords = '') =>
    at(now() - days * DAY, () => {
      const one = addComplaint(me, { problemType, text, keywords })
      if (steps > 0) submit(one)
      if (steps > 1) {
        one.state = '2'
        note(one, '管理员已受理，正在处理')
      }
      return one
    })

  complain(0.2, '0', '工单列表希望能按距离排序，早上安排路线会快很多。', 0, '04')
  complain(1, '0', '日志里的照片放大以后看不清水印，请检查压缩的比例。', 1)
  const answered = complain(
    6,
    '1',
    '项目现场的工长多次辱骂施工人员，并且要求在没有防护的情况下登高作业。',
    2,
    '11;14',
  )
  // The hours count from the complaint, so the last call is made 3.75 days after it, or 2.25 days
  // ago.
  for (const hours of [20, 44, 90]) at(now() - 6 * DAY + hours * HOUR, () => answer(answered))
  complain(3, '1', '服务完成后对方要求私下转账，我没有同意，请核实处理。', 1, '12')
  const passed = complain(20, '0', '希望验收单可以直接分享给客户签字，不用再打印。', 2, '04')
  at(now() - 18 * DAY, () => {
    passed.state = '3'
    note(passed, '已移交产品部门，排期后会更新')
  })
  const done = complain(40, '0', '二维码扫描在昏暗的机房里很难对焦，需要一个手电筒按钮。', 2, '02')
  at(now() - 35 * DAY, () => {
    // Comes before the state is set, so the complaint ends as "4" whatever `answer` does to it.
    answer(done)
    done.state = '4'
    note(done, '处理完成')
  })
  complain(2, '2', '换了新手机以后收不到新工单的通知，已经打开了权限。', 2)
  complain(0.5, '2', '清理缓存之后，草稿里的照片还会在吗？', 0)

  const client = who('13900000008')!
  // A complaint from another account, submitted outside `at` and so at the current time.
  submit(
    addComplaint(client, {
      problemType: '3',
      text: '希望能够按月导出服务记录，方便内部对账。',
      keywords: '',
    }),
  )
})

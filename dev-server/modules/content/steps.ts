/*
 * Registers the steps by which the maker's people judge posts and answers and move complaints
 * along, plus a control that puts in an article for tests. A step's `records` offers the entries
 * whose state allows it; its `run` changes the stored object in place and then sends a notice to
 * the people concerned. Posts and answers share the outcomes in `JUDGED`, while complaints are
 * driven by the `DEEDS` table, which one loop turns into steps.
 */
import { CONTENT } from '../../../src/api/records/content'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { control } from '../../controls'
import { makerSteps } from '../../scenarios'
import { who } from '../../who'
import { madeFile } from '../files'
import { tell, tellOf } from '../notices/messages'
import { comments, contentFile } from './comments'
import { complaints, note, type StoredComplaint } from './complaints'
import { addPost, htmlOf, posts, type Post } from './posts'

const step = makerSteps('社区')

/** Actions of the maker's people: they review posts, and handle complaints. */

/** The reasons for refusing a post, as its author reads them. */
const REASONS = ['含有客户或他人的个人信息', '图片模糊，看不清内容', '与现场工作无关或含有广告']
/**
 * One approval, then one refusal for each reason. `more` has the shape that the second parameter
 * of both judging steps takes.
 */
const JUDGED = [
  { title: '通过', more: { passed: true, reason: '' } },
  ...REASONS.map((reason) => ({ title: `不通过：${reason}`, more: { passed: false, reason } })),
]

/** The data that the app's page for the result of a review needs. */
function resultOf({ id: informationNo, kind, film: url, cover }: Post, replyId?: string): string {
  // A reply is marked by `searchType` 3 and its own `replyId`, while `informationNo` still names
  // the question. The `?? ''` below keeps a film without a cover from getting the poster
  // "undefined".
  const asked = new URLSearchParams({ informationNo, searchType: replyId ? '3' : kind })
  if (replyId) asked.set('replyId', replyId)
  if (url)
    for (const [name, value] of Object.entries({ url, poster: cover?.downloadUrl }))
      asked.set(name, value ?? '')
  return String(asked)
}

step('judgePost', {
  title: '审核发布的内容',
  records: () =>
    posts.filter(({ state }) => state === 'review').map(({ id, title }) => ({ id, title: `${id} ${title}` })),
  ways: JUDGED,
  // The default reason applies only when `reason` is left out, for example if the step is run with
  // just `passed: false`.
  run: (id, { passed, reason = REASONS[0] }: { passed: boolean; reason?: string }) => {
    const post = posts.get(id)!
    post.state = passed ? 'published' : 'failed'
    if (!passed) {
      post.refusal = reason
      const words = `《${post.title}》没有通过审核：${reason}。原文在“我的发布”中，改好后请重新写一篇。`
      return tellOf(post.authors, 'review', resultOf(post), '您的发布未通过审核', words)
    }
    const news = { title: '您的发布已通过审核', content: post.title }
    // Notices of kind 26 open only articles and films; for other posts, the text says where to find them.
    const opens = post.kind === CONTENT.article || post.kind === CONTENT.film
    const push = opens ? { noticeType: 26, taskType: post.kind, orderCode: id } : { noticeType: 24 }
    tell(post.authors, { ...news, scene: 91000, extCode: id, push })
  },
})

step('judgeAnswer', {
  title: '审核问题的回答',
  records: () =>
    comments.filter(({ state }) => state === 'review').map(({ id, text: title }) => ({ id, title })),
  ways: JUDGED,
  run: (id, { passed, reason = REASONS[0] }: { passed: boolean; reason?: string }) => {
    const answer = comments.get(id)!
    answer.state = passed ? 'published' : 'failed'
    const question = posts.get(answer.about)
    // The answer has its new state by now; if its question is gone, nobody is told.
    if (!question) return
    if (!passed) {
      answer.refusal = reason
      const words = `您对“${question.title}”的回答没有通过审核：${reason}。`
      return tellOf(answer.userId, 'review', resultOf(question, id), '您的回答未通过审核', words)
    }
    const leads = { scene: 91000, extCode: question.id, push: { noticeType: 24 } }
    tell(answer.userId, { ...leads, title: '您的回答已通过审核', content: `“${question.title}”` })
    // People who answer their own question get only the notice of approval, not a second one about
    // a new answer.
    const askers = question.authors.filter((one) => one !== answer.userId)
    tell(askers, { ...leads, title: '您的问题有新回答', content: answer.text })
  },
})

type Deed = (complaint: StoredComplaint) => void
/**
 * `from` holds the states in which a deed is offered. Taking leads from 1 to 2, passing on from 2
 * to 3, and ending from 2 or 3 to 4, where no deed is offered. Answering leaves the state alone,
 * so it can be repeated.
 */
const DEEDS: [name: string, title: string, from: string[], deed: Deed][] = [
  [
    'takeComplaint',
    '受理反馈',
    ['1'],
    (one) => {
      one.state = '2'
      note(one, '管理员已受理，正在处理')
    },
  ],
  ['answerComplaint', '回复反馈（附图片）', ['2', '3'], answer],
  [
    'passComplaint',
    '反馈移交为需求',
    ['2'],
    (one) => {
      one.state = '3'
      note(one, '已移交产品部门，排期后会更新')
    },
  ],
  [
    'endComplaint',
    '办结反馈',
    ['2', '3'],
    (one) => {
      one.state = '4'
      note(one, '处理完成')
    },
  ],
]

const ANSWERS = [
  '您好，问题已经收到，我们正在核实，请保持电话畅通。',
  '已与当事人和项目经理核实，情况属实，当天已重新安排人员。',
  '处理结果已通知您的服务商，并在本周例会上通报。感谢您的反馈。',
]

export function answer(one: StoredComplaint): void {
  // The number of earlier replies picks the text: none gives the first, two give the third, and
  // three start again with the first.
  const words = ANSWERS[one.replies.length % ANSWERS.length]!
  const picture = { scene: 'store', title: '处理记录', line: date(now()), taken: true } as const
  one.replies = [
    ...one.replies,
    {
      notesName: '罗青禾',
      updateTime: date(now()),
      answerContent: `<p>${words}</p>`,
      replyVersion: '1',
      answerCode: contentFile(madeFile('处理记录.jpg', { picture })).downloadUrl,
    },
  ]
  note(one, '管理员回复了您')
}

for (const [name, title, from, run] of DEEDS)
  step(name, {
    title,
    records: () =>
      complaints.filter(({ state }) => from.includes(state)).map(({ id, text }) => ({ id, title: text })),
    run: (id) => {
      const one = complaints.get(id)!
      // The deed must run before `handling` is read below, because it writes a note, and the text
      // of the first entry in `handling` becomes the notice's title.
      run(one)
      const { userId, problemType: type, handling, text } = one
      const extCode = String(new URLSearchParams({ informationNo: id, type }))
      tellOf(userId, 'complaint', extCode, handling[0]!.dateContent, text)
    },
  })

/** Creates an article for a test, with this number of pictures. Answers its number. */
control('article', ({ title, pictures = 0 }: { title: string; pictures?: number }) => {
  // With three pictures the hues are 0, 6 and 12, so that the pictures can be told apart; without
  // a number the list stays empty.
  const shown = Array.from({ length: pictures }, (_, index) =>
    contentFile(madeFile(`${title}${index}.jpg`, { picture: { scene: 'roof', hue: index * 6 } })),
  )
  const text = htmlOf(`${title}：先全景，后近景，按顺序拍。`)
  return addPost(who('13900000011')!, {
    ...({ kind: CONTENT.article, state: 'published' } as const),
    title,
    text,
    categoryId: '8',
    circleNo: '',
    pictures: shown,
  }).id
})

/*
 * Serves small web pages that the app opens inside itself: a redirect for the appraisal pages, a
 * list of internal tasks and a reading page. Both content pages are built by `webPage` and share
 * the script `ME`, which takes the token from the part of the URL behind "#", asks `/h5-wtp/me`
 * with it and writes the account into `#me`. If that request is refused, the script tells the app
 * that its token is invalid. Importing `./tools` is enough to register the calculators, and this
 * must happen before the wildcard route for the tasks.
 */
import { web } from '../../web'
import { sessionOf, users } from '../../who'
import { webPage } from './shell'
import './tools'

export { webPage } from './shell'
export { signingPage } from './signing'

/** The name of these pages is behind the "#", which browsers don't send to the server. */
web.get('/appraisal/', (context) =>
  context.html(
    `<script>location.replace('/appraisal/pages/' + (/^#\\/(\\w+)/.exec(location.hash)?.[1] ?? 'login') + location.hash)</script>`,
  ),
)

/** Sample messages to which every page of the app must react. */
const messages: [string, object][] = [
  ['登录已失效', { type: 'tokenInvalid' }],
  ['标题栏变蓝', { type: 'navColor', frontColor: '#ffffff', backgroundColor: '#1b6ddb' }],
  ['标题栏复原', { type: 'navColor' }],
  ['视频全屏', { videoType: 'open' }],
  ['退出全屏', { videoType: 'close' }],
  ['从相册选照片', { type: 'b' }],
]

/** The user to whom the token in the URL belongs. */
web.get('/h5-wtp/me', (context) => {
  // A missing token, an unknown session and a user who isn't found all end in the same 401, on
  // which `ME` sends `tokenInvalid` to the app.
  const user = users.get(sessionOf(context.req.header('token'))?.userId)
  if (!user) return context.json({ message: '登录已过期' }, 401)
  // Only the fields for the page are picked, so the rest of the user's record, such as `password`,
  // stays on the server.
  const { name, domainAccount, supplierName } = user
  return context.json({ name, domainAccount, supplierName })
})

/** The URL has the token behind the "#", which browsers don't send, so the page's script adds it to its requests. */
const ME = `
const asked = () => new URLSearchParams(location.hash.split('?')[1])
async function me() {
  const reply = await fetch('/h5-wtp/me', { headers: { token: asked().get('token') ?? '' } })
  if (reply.ok) return reply.json()
  document.querySelector('#me').textContent = '登录已过期，正在重新登录…'
  tell({ type: 'tokenInvalid' })
}
me().then((who) => who && (document.querySelector('#me').textContent = who.name + '（' + who.domainAccount + '）'))`

/**
 * The ids are strings because `show` compares them by `===` with the `id` from the URL.
 */
const TASKS = [
  {
    id: '1',
    title: '参加第一季度安全培训',
    until: '1月15日前',
    text: '在“学习”中完成“高处作业基础”课程并通过考试，成绩计入季度评价。',
  },
  {
    id: '2',
    title: '盘点随身工具',
    until: '1月20日前',
    text: '核对工具箱清单，损坏的拍照登记，安全带超过三年的必须更换。',
  },
  {
    id: '3',
    title: '补充上月现场总结',
    until: '1月10日前',
    text: '写下一个做得好的现场和一个可以改进的现场，各不少于一百字。',
  },
]

// This pattern also matches `/h5-wtp/me` and the calculators, so it must stay registered after
// them. With `#/x?id=2` the page shows only the second task, with its text; without an id, or with
// an unknown one, it lists all three without their texts.
web.get('/h5-wtp/*', (context) =>
  context.html(
    webPage({
      title: '内部任务',
      body: '<section><small>当前账号</small><h2 id="me">…</h2></section><div id="tasks"></div>',
      messages,
      script: `${ME}
const tasks = ${JSON.stringify(TASKS)}
const place = document.querySelector('#tasks')
const card = ({ title, until, text }, whole) => {
  const section = document.createElement('section')
  const add = (tag, words) => section.appendChild(document.createElement(tag)).textContent = words
  add('h2', title)
  add('small', until)
  if (whole) add('p', text)
  return section
}
function show(id) {
  const one = tasks.find((task) => task.id === id)
  place.replaceChildren(...(one ? [card(one, true)] : tasks.map((task) => {
    const section = card(task)
    section.onclick = () => show(task.id)
    return section
  })))
}
show(asked().get('id'))`,
    }),
  ),
)

web.get('/zhixing/*', (context) =>
  context.html(
    webPage({
      title: '知行阁',
      body: `<section><small>当前账号</small><h2 id="me">…</h2></section>
<section><h2>本周推荐</h2><p>《一次做对：机柜接线的十二个检查点》</p><small>阅读约 6 分钟</small></section>
<section><h2>大家在学</h2><p>《和客户把话说清楚》</p><small>1,204 人读过</small></section>`,
      messages,
      script: ME,
    }),
  ),
)

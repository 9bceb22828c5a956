import { buralPoint } from '../../../src/api/assistant'
import { MINUTE } from '../../../src/lib/time'
import { now } from '../../clock'
import { on } from '../../on'
import { collection, newCode, remembered, save } from '../../store'
import { web } from '../../web'
import { sessionOf, users } from '../../who'
import { webPage } from '../webpages'
import { answerTo, sumUp, type Found } from './answers'
import { SCRIPT, STYLE } from './page'

/** 晓问, the assistant, with the web page that the app shows. */

interface Answer extends Found {
  id: string
  userId: string
  question: string
  time: number
}
const answers = collection<Answer>('assistantAnswers')

interface Asked {
  question?: string
  messageIds?: string[]
  chatTitle?: string
  /** The content of the page: the ids of the answers, and the user's questions. */
  said?: string[]
}

interface Talk {
  said: string[]
  open: Asked[]
  time: number
}
/** The user of each token. If a token has expired, the page can so still store its open question. */
const visitors = () => remembered('assistant visitors', () => new Map<string, string>())
const talks = () => remembered('assistant talks', () => new Map<string, Talk>())

/** Stores the conversation, which continues after the next login. */
function keepTalk(userId: string, { said = [], ...asked }: Asked): void {
  const open = talks().get(userId)?.open ?? []
  talks().set(userId, { said: said.slice(-50).map(String), open: [...open.slice(-4), asked], time: now() })
}

web.get('/appraisal/talk', (context) => {
  const token = context.req.header('token') ?? ''
  const user = users.get(sessionOf(token)?.userId)
  if (!user) return context.body(null, 204)
  visitors().set(token, user.id)
  const talk = talks().get(user.id)
  talks().delete(user.id)
  // After ten minutes the user gets a new conversation.
  if (!talk || now() - talk.time > 10 * MINUTE) return context.body(null, 204)
  const said = talk.said.flatMap((one) => {
    const answer = answers.get(one)
    if (answer) return answer.userId === user.id ? answer : []
    return /^(https?:\/)?\//.test(one) ? { picture: one } : []
  })
  return context.json({ said, open: talk.open })
})

web.post('/appraisal/ask', async (context) => {
  const token = context.req.header('token') ?? ''
  const user = users.get(sessionOf(token)?.userId)
  const asked = await context.req.json<Asked>()
  if (!user) {
    const visitor = visitors().get(token)
    if (visitor) keepTalk(visitor, asked)
    return context.json({ message: '登录已过期' }, 401)
  }
  const question = String(asked.question ?? '').slice(0, 500)
  const found = asked.messageIds?.length
    ? sumUp(asked.messageIds.map(String), String(asked.chatTitle ?? ''), user)
    : answerTo(question, user)
  const answer = answers.add({ ...found, id: newCode(), userId: user.id, question, time: now() } as Answer)
  save()
  return context.json(answer)
})

/** An answer can be forwarded, also to people without an account. Whoever knows its id may read it. */
web.get('/appraisal/answer/:id', (context) => {
  const answer = answers.get(context.req.param('id'))
  return answer ? context.json(answer) : context.json({ message: '该回答不存在或已删除' }, 404)
})

web.get('/appraisal/pages/:page{ai|aiMessageDetail|answerDetail}', (context) =>
  context.html(webPage({ title: '晓问', body: `<style>${STYLE}</style>`, script: SCRIPT })),
)

/** How often the assistant was opened from each page. */
const uses = collection<{ id: string; count: number }>('assistantUses')
on(buralPoint, ({ data }) => {
  const id = String((data as { moduleType?: unknown })?.moduleType ?? '').slice(0, 10)
  const one = uses.get(id) ?? uses.add({ id, count: 0 })
  one.count++
})

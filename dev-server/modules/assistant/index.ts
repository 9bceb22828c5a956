import { buralPoint } from '../../../src/api/assistant'
import { now } from '../../clock'
import { on } from '../../on'
import { collection, newCode, save } from '../../store'
import { web } from '../../web'
import { sessionOf, users } from '../../who'
import { webPage } from '../webpages'
import { answerTo, sumUp, type Found } from './answers'
import { SCRIPT, STYLE } from './page'

/** 晓问, as the maker's web pages show it inside the app. */

interface Answer extends Found {
  id: string
  userId: string
  question: string
  time: number
}
const answers = collection<Answer>('assistantAnswers')

web.post('/appraisal/ask', async (context) => {
  const user = users.get(sessionOf(context.req.header('token'))?.userId)
  if (!user) return context.json({ message: '登录已过期' }, 401)
  const asked = await context.req.json<{ question?: string; messageIds?: string[]; chatTitle?: string }>()
  const question = String(asked.question ?? '').slice(0, 500)
  const found = asked.messageIds?.length
    ? sumUp(asked.messageIds.map(String), String(asked.chatTitle ?? ''), user)
    : answerTo(question, user)
  const answer = answers.add({ ...found, id: newCode(), userId: user.id, question, time: now() } as Answer)
  save()
  return context.json(answer)
})

/** An answer can be handed on, also to people without a login here. Its code is all that it takes. */
web.get('/appraisal/answer/:id', (context) => {
  const answer = answers.get(context.req.param('id'))
  return answer ? context.json(answer) : context.json({ message: '该回答不存在或已删除' }, 404)
})

web.get('/appraisal/pages/:page{ai|aiMessageDetail|answerDetail}', (context) =>
  context.html(webPage({ title: '晓问', body: `<style>${STYLE}</style>`, script: SCRIPT })),
)

/** From where people ask. */
const uses = collection<{ id: string; count: number }>('assistantUses')
on(buralPoint, ({ data }) => {
  const id = String((data as { moduleType?: unknown })?.moduleType ?? '').slice(0, 10)
  const one = uses.get(id) ?? uses.add({ id, count: 0 })
  one.count++
})

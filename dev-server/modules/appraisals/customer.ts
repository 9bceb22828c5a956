/*
 * Lets a customer rate an engineer's work in a browser, identified only by the code in the URL.
 * GET shows the form, or a notice if the code is unknown or the work is already rated. The form
 * posts back to the same URL, so POST resolves the code again, checks the scores, stores one
 * rating and notifies the people concerned. Both go through ratedWork(), whose operatorId is the
 * engineer who showed the code.
 */
import type { Scores } from '../../../src/api/records/appraisal'
import { now } from '../../clock'
import { newId, save } from '../../store'
import { web } from '../../web'
import { who } from '../../who'
import { tellOf } from '../notices/messages'
import { administratorsOf } from '../people'
import { projectOf, siteOf } from '../orders/model'
import { orderOf, workOrders } from '../workorders/model'
import { sheet } from '../workorders/sheet'
import { appraisals, isRated, KEYS, overall, SCORES, stateOf } from './model'
import { escaped } from '../../html'

/** The web page on which the customer rates the work, after scanning the code. */

/** The work order to which a code belongs, and who had finished it when he showed the code. */
function ratedWork(code = '') {
  // The copy replaces the order's operatorId by the key under which the code is stored. isRated()
  // and the new rating therefore refer to that engineer, even if the order has another operator by
  // now. An unknown code yields undefined.
  for (const work of workOrders.all())
    for (const [operatorId, one] of Object.entries(work.ratingCodes ?? {}))
      if (one === code) return { ...work, operatorId }
}
const TAGS = ['准时到达', '穿戴规范', '讲解清楚', '现场整洁', '技术过硬']

/**
 * The radio buttons are transparent instead of hidden, so they still take keyboard focus, which
 * the outline shows on the star. The row is reversed and "~" matches later siblings: choosing 4
 * colours the stars 4, 3, 2 and 1.
 */
const STYLE = `<style>.score{display:flex;align-items:center;justify-content:space-between;border-bottom:1px solid #e6e9ef}
.score span{display:flex;flex-direction:row-reverse}.score label{padding:8px 4px;border:0;font-size:28px;line-height:1;color:#cfd5e0}
.score input{position:absolute;opacity:0;pointer-events:none}.score input:checked~label,.score input:checked+label{color:#f59a23}
.score input:focus-visible+label{outline:2px solid #267ef0}
.tags{display:flex;flex-wrap:wrap;gap:8px 16px}.tags label{border:0}</style>`

/** The stars are in reverse order, so that CSS can highlight all stars before the chosen one. */
const asked = ([key, name]: [string, string]) =>
  `<div class="score" role="radiogroup" aria-label="${name}">${name}<span>${[5, 4, 3, 2, 1]
    .map(
      (stars) =>
        `<input type="radio" name="${key}" id="${key}${stars}" value="${stars}" ${stars === 5 ? 'checked' : ''}><label for="${key}${stars}" aria-label="${stars}星">★</label>`,
    )
    .join('')}</span></div>`

web.get('/wx/appraisal', (context) => {
  const work = ratedWork(context.req.query('code'))
  if (!work) return context.html(sheet('二维码已失效', '<p>请让工程师重新打开评价码。</p>'), 404)
  if (isRated(work)) return context.html(sheet('感谢您的评价', '<p>您已完成评价。</p>'))
  const order = orderOf(work)
  const about = `${projectOf(order).projectName}，${siteOf(order).networkName}，工程师${who(work.operatorId)?.name ?? ''}`
  const tags = TAGS.map((tag) => `<label><input type="checkbox" name="tags" value="${tag}"> ${tag}</label>`)
  // The form has no action, so it is posted to the current URL and the code in the query comes
  // along. Each criterion starts at five stars.
  return context.html(
    sheet(
      '请评价本次服务',
      `${STYLE}<p>${escaped(about)}</p><form method="post">${Object.entries(SCORES).map(asked).join('')}
      <fieldset class="tags">${tags.join('')}</fieldset>
      <textarea name="words" rows="4" maxlength="300" placeholder="还有什么想告诉我们？"></textarea>
      <button>提交评价</button></form>`,
    ),
  )
})

web.post('/wx/appraisal', async (context) => {
  const work = ratedWork(context.req.query('code'))
  // With "all", a name that occurs several times gives an array, while a single ticked tag remains
  // a string. That is why the tags are wrapped and flattened below.
  const answers = await context.req.parseBody({ all: true })
  const scores = Object.fromEntries(KEYS.map((key) => [key, Number(answers[key])])) as unknown as Scores
  // A missing or non-numeric answer becomes NaN, which isn't in the list, so one bad criterion
  // rejects the whole form before anything is stored.
  if (!work || KEYS.some((key) => ![1, 2, 3, 4, 5].includes(scores[key])))
    return context.html(sheet('评价未提交', '<p>请返回后重试。</p>'), 400)
  // A second submission stores nothing and notifies nobody, but still gets the thanks. Nothing is
  // awaited between this check and the add, so two simultaneous requests can't both pass it.
  if (!isRated(work)) {
    const order = orderOf(work)
    const rated = appraisals.add({
      id: newId(),
      workOrderCode: work.workOrderCode,
      orderCode: order.orderCode,
      networkName: siteOf(order).networkName,
      supplierId: order.supplierId,
      by: '2',
      engineerId: work.operatorId,
      engineerName: who(work.operatorId)?.name ?? '',
      scores,
      words: String(answers.words ?? '').slice(0, 300),
      time: now(),
      tags: TAGS.filter((tag) => [answers.tags].flat().includes(tag)),
    })
    const { engineerId, engineerName, networkName, words } = rated
    const tell = (to: string | string[], said: string) => {
      const whose = String(new URLSearchParams({ engineerId, engineerName }))
      tellOf(to, 'rating', whose, `客户评价：${overall(rated)}星`, said + (words && `：“${words}”`))
    }
    tell(engineerId, networkName)
    // The provider's administrators are told about a bad rating.
    if (stateOf(rated) === '30')
      tell(
        administratorsOf(order.supplierId).map(({ id }) => id),
        `${engineerName}，${networkName}`,
      )
  }
  save()
  return context.html(sheet('感谢您的评价', '<p>您的意见会帮助我们做得更好。</p>'))
})

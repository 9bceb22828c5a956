/*
 * Renders a customer's rating form for a work order and stores the answer. The GET handler shows
 * the form unless a rating exists, and the POST handler checks the input and adds one record keyed
 * by the work order's code. The form has no action, so it posts back to its own address, and the
 * code in the query reaches the second handler too.
 */
import { now } from '../../clock'
import { save, collection } from '../../store'
import { web } from '../../web'
import { orderOf, workOrders } from './model'
import { escaped, sheet } from './sheet'
import { projectOf, siteOf } from '../orders/model'
import { who } from '../../who'

/** What a customer thinks of a finished work order. */
export interface Appraisal {
  workOrderCode: string
  stars: number
  words: string
  time: number
}

export const appraisals = collection<Appraisal>('appraisals', 'workOrderCode')

const GRADES = ['很差', '较差', '一般', '满意', '非常满意']

/** The page behind the code that the customer scans. */
web.get('/wx/appraisal', (context) => {
  const work = workOrders.find((one) => one.workOrderCode === context.req.query('code'))
  if (!work) return context.html(sheet('二维码已失效', '<p>请让工程师重新打开评价码。</p>'), 404)
  if (appraisals.get(work.workOrderCode)) return context.html(sheet('感谢您的评价', '<p>您已完成评价。</p>'))
  const order = orderOf(work)
  const about = `${projectOf(order).projectName}，${siteOf(order).networkName}，工程师${who(work.operatorId)?.name ?? ''}`
  const stars = GRADES.map(
    (grade, place) =>
      `<label><input type="radio" name="stars" value="${place + 1}" ${place === 4 ? 'checked' : ''}> ${grade}</label>`,
  )
  // The values 1 to 5 are assigned before the reversal, so the best grade comes first on the page
  // but still sends 5.
  return context.html(
    sheet(
      '请评价本次服务',
      `<p>${escaped(about)}</p><form method="post"><fieldset>${stars.reverse().join('')}</fieldset>
      <textarea name="words" rows="4" maxlength="300" placeholder="还有什么想告诉我们？"></textarea>
      <button>提交评价</button></form>`,
    ),
  )
})

web.post('/wx/appraisal', async (context) => {
  const work = workOrders.find((one) => one.workOrderCode === context.req.query('code'))
  const { stars, words } = await context.req.parseBody()
  // '5' reads index 4, the last grade; '0', '6', '2.5' or a missing value finds none and gets a
  // 400.
  if (!work || !GRADES[Number(stars) - 1])
    return context.html(sheet('评价未提交', '<p>请返回后重试。</p>'), 400)
  // A repeated submission keeps the first rating and still gets the thanks page.
  if (!appraisals.get(work.workOrderCode))
    appraisals.add({
      workOrderCode: work.workOrderCode,
      stars: Number(stars),
      words: String(words ?? '').slice(0, 300),
      time: now(),
    })
  save()
  return context.html(sheet('感谢您的评价', '<p>您的意见会帮助我们做得更好。</p>'))
})

import { now } from '../../clock'
import { save, collection } from '../../store'
import { web } from '../../web'
import { orderOf, workOrders } from './model'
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

const escaped = (text: string) => text.replace(/[<>&"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

const sheet = (title: string, body: string) => `<!doctype html><html lang="zh-CN"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>${title}</title>
<style>body{margin:0 auto;max-width:430px;padding:24px;font:16px/1.6 system-ui,sans-serif;color:#1c2333}
h1{font-size:22px}p{color:#5b6577}fieldset{border:0;padding:0;margin:24px 0}
label{display:block;padding:12px 0;border-bottom:1px solid #e6e9ef}input{width:20px;height:20px;vertical-align:-4px}
textarea{box-sizing:border-box;width:100%;padding:12px;border:1px solid #cfd5e0;border-radius:8px;font:inherit}
button{width:100%;height:48px;margin-top:24px;border:0;border-radius:24px;background:#267ef0;color:#fff;font:inherit}
</style><h1>${title}</h1>${body}</html>`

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
  if (!work || !GRADES[Number(stars) - 1])
    return context.html(sheet('评价未提交', '<p>请返回后重试。</p>'), 400)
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

import { checkNeedReSign, checkOnceNeedReSign } from '../../../src/api/money'
import { on, type Call } from '../../on'
import { step } from '../../scenarios'
import { collection, newCode, save } from '../../store'
import { web } from '../../web'
import { kindsOf, users } from '../../who'
import { escaped, webPage } from '../webpages'

/** Who has to sign the payroll partner's service agreement again. */
const unsigned = collection<{ id: string }>('unsignedAgreements')

/**
 * The partner is told who comes by a ticket, never by his login. It opens the page once; the page itself then holds
 * the key to sign.
 */
const tickets = collection<{ id: string; userId: string; key?: string }>('signingTickets')

/** Partners' pages come from the machine's other name, as web pages do. */
const otherName = (origin: string) =>
  origin.includes('//localhost')
    ? origin.replace('//localhost', '//127.0.0.1')
    : origin.replace('//127.0.0.1', '//localhost')

export const mustSign = (userId: string) => !!unsigned.get(userId)

/** Where somebody signs; `first` makes it his duty. */
export function signingAddress({ user, origin }: Pick<Call, 'user' | 'origin'>, first = false): string {
  if (first) unsigned.add({ id: user.id })
  // The app asks often; one that hasn't been opened is still good.
  const unopened = tickets.find((one) => one.userId === user.id && !one.key)
  const { id } = unopened ?? tickets.add({ id: newCode(), userId: user.id })
  return `${otherName(origin)}/partner/sign?ticket=${id}`
}

function signing(call: Pick<Call, 'user' | 'origin'>) {
  const needReSign = mustSign(call.user.id)
  return { needReSign, signUrl: needReSign ? signingAddress(call) : '' }
}
on(checkNeedReSign, signing)
on(checkOnceNeedReSign, signing)

step('signAgain', {
  title: '服务协议需要重新签署',
  records: () =>
    users
      .filter((user) => kindsOf(user).some((kind) => ['1', '5'].includes(kind)) && !unsigned.get(user.id))
      .map(({ id, name }) => ({ id, title: name })),
  run: (id) => void unsigned.add({ id }),
})

const closed = webPage({
  title: '服务协议',
  body: '<section><h1>链接已失效</h1><p>每个链接只能打开一次，请返回应用后重新进入。</p></section>',
})

web.get('/partner/sign', (context) => {
  const ticket = tickets.get(context.req.query('ticket'))
  if (!ticket || ticket.key) return context.html(closed, 410)
  ticket.key = newCode()
  save()
  const { name } = users.get(ticket.userId)!
  return context.html(
    webPage({
      title: '服务协议',
      body: `<section><small>签署人</small><h2>${escaped(name)}</h2></section>
<section id="text"><h1>服务协议</h1><p>甲方委托乙方完成现场安装、维护等工作，乙方按平台派发的工单独立完成。</p>
<p>报酬按连续劳务报酬所得计税，由平台依法代扣代缴。</p><p>双方应当对在服务中知悉的客户信息保密。</p>
<button class="wide">同意并签署</button></section>`,
      script: `const text = document.querySelector('#text')
text.querySelector('button').onclick = async ({ target }) => {
  target.disabled = true
  const reply = await fetch('/partner/sign', { method: 'POST', body: ${JSON.stringify(ticket.key)} }).catch(() => ({}))
  target.disabled = false
  if (!reply.ok) return target.textContent = '没有成功，点此重试'
  text.innerHTML = '<h1>签署完成</h1><p>请返回应用继续操作。</p>'
}`,
    }),
  )
})

web.post('/partner/sign', async (context) => {
  const key = await context.req.text()
  const ticket = key ? tickets.find((one) => one.key === key) : undefined
  if (!ticket) return context.json({ message: '签署已失效' }, 410)
  unsigned.remove(ticket.userId)
  tickets.remove(ticket.id)
  save()
  return context.json({})
})

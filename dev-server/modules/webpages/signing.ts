import type { Call } from '../../on'
import { collection, newCode, save } from '../../store'
import { web } from '../../web'
import { users, type User } from '../../who'
import { webPage } from './shell'

/**
 * A ticket by which the partner knows the user, without access to his login. It opens the page only once; the page then
 * gets a key for signing.
 */
interface Ticket {
  id: string
  page: string
  userId: string
  /** The code of the document to sign. */
  about: string
  key?: string
}
const tickets = collection<Ticket>('signingTickets')

interface Signed {
  title: string
  /** The text to read before signing, as HTML. */
  text: (user: User, about: string) => string
  button: string
  /** Called after the user has signed. */
  sign: (user: User, about: string) => void
}

/**
 * Creates a partner's page for signing, at `/partner/<name>`. Answers a function that creates the URL for a user:
 *
 *     const sealingPage = signingPage('seal', { title: '电子签章', text: …, button: '确认签章', sign: … })
 *     sealingPage(call, contract.code)
 */
export function signingPage(name: string, { title, text, button, sign }: Signed) {
  const path = `/partner/${name}`
  const closed = webPage({
    title,
    body: '<section><h1>链接已失效</h1><p>每个链接只能打开一次，请返回应用后重新进入。</p></section>',
  })

  web.get(path, (context) => {
    const ticket = tickets.get(context.req.query('ticket'))
    if (!ticket || ticket.page !== name || ticket.key) return context.html(closed, 410)
    ticket.key = newCode()
    save()
    return context.html(
      webPage({
        title,
        body: `${text(users.get(ticket.userId)!, ticket.about)}<section id="sign"><button class="wide">${button}</button></section>`,
        script: `const place = document.querySelector('#sign')
place.querySelector('button').onclick = async ({ target }) => {
  target.disabled = true
  const reply = await fetch('${path}', { method: 'POST', body: ${JSON.stringify(ticket.key)} }).catch(() => ({}))
  target.disabled = false
  if (!reply.ok) return target.textContent = '没有成功，点此重试'
  place.innerHTML = '<h1>签署完成</h1><p>请返回应用继续操作。</p>'
}`,
      }),
    )
  })

  web.post(path, async (context) => {
    const key = await context.req.text()
    const ticket = key ? tickets.find((one) => one.key === key && one.page === name) : undefined
    if (!ticket) return context.json({ message: '签署已失效' }, 410)
    sign(users.get(ticket.userId)!, ticket.about)
    tickets.remove(ticket.id)
    save()
    return context.json({})
  })

  return ({ user, origin }: Pick<Call, 'user' | 'origin'>, about = ''): string => {
    // The app requests the URL often, so a ticket that wasn't used yet is reused.
    const unopened = tickets.find(
      (one) => one.page === name && one.userId === user.id && one.about === about && !one.key,
    )
    const { id } = unopened ?? tickets.add({ id: newCode(), page: name, userId: user.id, about })
    return `${origin}${path}?ticket=${id}`
  }
}

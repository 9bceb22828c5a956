/*
 * Serves both halves of an invitation page at one address: the GET shows a form, and the POST adds
 * whoever fills it in to the team of the work order. The `invite` code in the query is all that
 * leads to the work order, so the link ends when `takeOff` deletes that code.
 */
import { WORK } from '../../../src/api/records/states'
import { refuse, Refusal } from '../../on'
import { save } from '../../store'
import { web } from '../../web'
import { who } from '../../who'
import { siteOf } from '../orders/model'
import { addTemporary, providers } from '../people'
import { isMember, orderOf, workOrders, type WorkOrder } from './model'
import { sheet } from './sheet'
import { escaped } from '../../html'

/** Adds a person to the team of one work order. */
function join(work: WorkOrder, name: string, phone: string, idCard: string): void {
  // The POST handler looks only at the code, so a work order that ended while the form was open is
  // refused here.
  if (work.workStatus !== WORK.open) refuse('该工单已结束')
  const provider = providers.get(orderOf(work).supplierId) ?? refuse('该工单已结束')
  const person = addTemporary(provider, { name, phone, idCard })
  const known = isMember(work, person.id)
  // Whoever is in the team already, as leader or assistant, keeps his entry; his id isn't listed
  // twice.
  if (!known) work.attendList.push({ attendId: person.id, isTemporary: person.isTemporary === '1' ? 1 : 0 })
}

const field = (name: string, label: string, more = '') =>
  `<label>${label}<br><input class="text" name="${name}" required ${more}></label>`

const invitedTo = (invite = '') => workOrders.find((one) => !!invite && one.invite === invite)

/** The web page behind the QR code by which engineers invite assistants. */
web.get('/wx/join', (context) => {
  const work = invitedTo(context.req.query('invite'))
  if (!work || work.workStatus !== WORK.open)
    return context.html(sheet('邀请已失效', '<p>请让工程师重新邀请。</p>'), 404)
  const { networkName } = siteOf(orderOf(work))
  return context.html(
    sheet(
      '加入工单',
      `<p>${escaped(who(work.operatorId)?.name ?? '')}邀请您作为临时工程师，到${escaped(networkName)}协助施工。</p>
      <form method="post">${field('name', '姓名', 'maxlength="20"')}${field('phone', '手机号', 'inputmode="tel"')}
      ${field('idCard', '身份证号（用于购买保险）', 'maxlength="18"')}<button>加入</button></form>`,
    ),
  )
})

web.post('/wx/join', async (context) => {
  const work = invitedTo(context.req.query('invite'))
  if (!work) return context.html(sheet('邀请已失效', '<p>请让工程师重新邀请。</p>'), 404)
  const given = await context.req.parseBody()
  const text = (name: string) => String(given[name] ?? '').trim()
  try {
    // An id number that ends in a small x is stored with X.
    join(work, text('name'), text('phone'), text('idCard').toUpperCase())
    save()
    return context.html(sheet('已加入', '<p>您已加入该工单的执行团队。</p>'))
  } catch (error) {
    // Only refusals become a page for the user; other errors go on to the server.
    if (!(error instanceof Refusal)) throw error
    return context.html(sheet('未能加入', `<p>${escaped(error.message)}，请返回后修改。</p>`), 400)
  }
})

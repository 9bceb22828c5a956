import { refuse, Refusal } from '../../on'
import { save } from '../../store'
import { web } from '../../web'
import { users, who, type User } from '../../who'
import { ROLES } from '../accounts/roles'
import { identities } from '../attendance/records'
import { siteOf } from '../orders/model'
import { orderOf, workOrders, type WorkOrder } from './model'
import { escaped, sheet } from './sheet'

/** Adds somebody to an order's team who works on this one order only. */
function join(work: WorkOrder, name: string, phone: string, idCard: string): void {
  if (work.workStatus !== 20) refuse('该工单已结束')
  if (!name) refuse('请填写姓名')
  if (!/^1\d{10}$/.test(phone)) refuse('请填写正确的手机号')
  if (!/^\d{17}[\dXx]$/.test(idCard)) refuse('请填写正确的身份证号')
  const person = who(phone) ?? newcomer(who(work.operatorId)!, name, phone, idCard)
  const known = person.id === work.operatorId || work.attendList.some((one) => one.attendId === person.id)
  if (!known) work.attendList.push({ attendId: person.id, isTemporary: person.isTemporary === '1' ? 1 : 0 })
}

/** Whose phone is known keeps the identity that the maker knows: whoever has the invitation can type any number. */
function newcomer(executor: User, name: string, phone: string, idCard: string): User {
  const person = users.add({
    userAccount: phone,
    domainAccount: '',
    name,
    shortName: name,
    phone,
    supplierId: executor.supplierId,
    supplierName: executor.supplierName,
    isTemporary: '1',
    isThird: '0',
    roleList: [ROLES.temporary],
  } as unknown as User)
  const birthday = idCard.slice(6, 14).replace(/(....)(..)(..)/, '$1-$2-$3')
  identities.add({ id: person.id, idCard, birthday })
  return person
}

const field = (name: string, label: string, more = '') =>
  `<label>${label}<br><input class="text" name="${name}" required ${more}></label>`

const invitedTo = (invite = '') => workOrders.find((one) => !!invite && one.invite === invite)

/** The page behind the code with which an engineer invites helpers. */
web.get('/wx/join', (context) => {
  const work = invitedTo(context.req.query('invite'))
  if (!work || work.workStatus !== 20)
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
    join(work, text('name'), text('phone'), text('idCard').toUpperCase())
    save()
    return context.html(sheet('已加入', '<p>您已加入该工单的执行团队。</p>'))
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return context.html(sheet('未能加入', `<p>${escaped(error.message)}，请返回后修改。</p>`), 400)
  }
})

import { contractList, electronicSign } from '../../../src/api/finance'
import type { Contract } from '../../../src/api/records/finance'
import { DAY } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { on, page, refuse } from '../../on'
import { seed, makerSteps } from '../../scenarios'
import { collection } from '../../store'
import type { Role, User } from '../../who'
import { PROVIDERS } from '../accounts/seed'
import { tell } from '../notices/messages'
import { nextCode } from '../orders/model'
import { holdsAccount } from '../accounts/security'
import { administratorsOf, isLastAdministrator, providers } from '../people/record'
import { todo } from '../workbench/todo'
import { signingPage } from '../webpages'
import { mayRead } from './model'
import { escaped } from '../../html'

const step = makerSteps('结算与合同')

interface Held extends Contract {
  supplierId: string
  sealed: boolean
}
export const contracts = collection<Held>('contracts', 'code')

const ELECTRONIC = 20
const PAPER = 10

/**
 * The reader's own unsealed contracts, newest first. Users whom mayRead turns down get an empty
 * list, not a refusal.
 */
const waitingFor = (user: User, role: Role) =>
  mayRead(user, role)
    ? contracts
        .filter((one) => one.supplierId === user.supplierId && !one.sealed)
        .sort((a, b) => b.creationTime - a.creationTime)
    : []

on(contractList, ({ data, user, role }) => page(waitingFor(user, role), data))
todo('contractCount', (user, role) => waitingFor(user, role).length)

// Counts contracts directly instead of through waitingFor, because no role is at hand here. A
// count of zero gives undefined, which means no objection.
holdsAccount.push((user) => {
  if (!isLastAdministrator(user)) return undefined
  const open = contracts.filter((one) => one.supplierId === user.supplierId && !one.sealed).length
  return open ? `您是服务商唯一的管理员，还有${open}份合同待签章，暂不能注销账号` : undefined
})

const sealingPage = signingPage('seal', {
  title: '电子签章',
  // These values end up inside markup, so the provider's name, the contract's name and its code
  // each pass through escaped.
  text: (user, code) => `<section><small>签章单位</small><h2>${escaped(user.supplierName)}</h2></section>
<section><h1>${escaped(contracts.get(code)!.name)}</h1><p>合同编号 ${escaped(code)}</p>
<p>一、乙方按平台派发的服务单提供服务，验收合格后按月结算。</p><p>二、乙方人员应持有有效证件，并按要求投保。</p>
<p>三、双方应当对在合作中知悉的客户信息保密。</p></section>`,
  button: '确认签章',
  sign: (_user, code) => void (contracts.get(code)!.sealed = true),
})

// Searching waitingFor means that a sealed contract, an unknown code and another provider's
// contract all get the same refusal. Paper contracts do appear in the list, so they need the
// second check.
on(electronicSign, (call) => {
  const one = waitingFor(call.user, call.role).find(({ code }) => code === call.data.code)
  if (!one) refuse('合同不存在或已签章')
  if (one.signType !== ELECTRONIC) refuse('该合同需纸质签章')
  return sealingPage(call, one.code)
})

/** The contracts that the maker offers, by type. */
const NAMES: Record<number, string> = {
  10: '服务合作框架协议',
  20: '产品安装服务外包合同',
  30: '云栖里商业广场安防改造一期项目施工服务外包合同',
  40: '产品问题处理外包合同',
  50: '零售行业用户服务外包合同',
  60: '维修服务外包合同',
  70: '服务合作框架协议补充条款',
  80: '标准技术服务外包合同（含巡检、应急响应与远程支持）',
  90: '汽车电子业务服务外包合同',
}

/**
 * contractType must be a key of NAMES, 10 to 90 in tens. The year comes from the dev server's
 * clock, so a contract made inside at() carries the year of that moment.
 */
function send(supplierId: string, contractType: number, signType: number): Held {
  const one = contracts.add({
    code: nextCode('HT'),
    name: `${new Date(now()).getFullYear()}年度${NAMES[contractType]}`,
    creationTime: now(),
    contractType,
    signType,
    supplierId,
    sealed: false,
  })
  tell(
    administratorsOf(supplierId).map(({ id }) => id),
    {
      title: '合同待签章',
      content: `${one.name}已发出，请签章。`,
      push: { noticeType: signType === PAPER ? 21 : 20 },
    },
  )
  return one
}

step('sendContract', {
  title: '发送合同',
  records: () =>
    providers
      .filter(({ individual }) => !individual)
      .map(({ supplierId, supplierName }) => ({ id: supplierId, title: supplierName })),
  ways: [
    { title: '电子签章', more: { signType: ELECTRONIC } },
    { title: '纸质签章', more: { signType: PAPER } },
  ],
  // Number() lets the step accept numeric strings as well as numbers.
  run: (id, { signType = ELECTRONIC, contractType = 30 }: { signType?: number; contractType?: number }) =>
    send(id, Number(contractType), Number(signType)).code,
})

seed('contracts', ['accounts', 'providers'], () => {
  // Runs from the oldest, 225 days back, to the newest, 9 days back. Index 25 gives type 10 + 10 *
  // 7 = 80, and index 22 is on paper since 22 % 6 is 4, as are 16, 10 and 4.
  for (let index = 25; index > 0; index--)
    at(now() - index * 9 * DAY, () =>
      send(PROVIDERS.a.supplierId, 10 + 10 * (index % 9), index % 6 === 4 ? PAPER : ELECTRONIC),
    )
})

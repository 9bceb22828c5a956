import { UserRole } from '../../../src/lib/roles'
import { checkNeedReSign, checkOnceNeedReSign } from '../../../src/api/money'
import { on, type Call } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection } from '../../store'
import { kindsOf, users } from '../../who'
import { signingPage } from '../webpages'
import { escaped } from '../../html'

const step = makerSteps('钱包与积分')

/** The users who must sign the agreement with the payroll partner again. */
const unsigned = collection<{ id: string }>('unsignedAgreements')

export const mustSign = (userId: string) => !!unsigned.get(userId)
/** For applicants of other kinds who need no agreement. */
export const needntSign = (userId: string): void => void unsigned.remove(userId)

const pageFor = signingPage('sign', {
  title: '服务协议',
  text: ({ name }) => `<section><small>签署人</small><h2>${escaped(name)}</h2></section>
<section><h1>服务协议</h1><p>甲方委托乙方完成现场安装、维护等工作，乙方按平台派发的工单独立完成。</p>
<p>报酬按连续劳务报酬所得计税，由平台依法代扣代缴。</p><p>双方应当对在服务中知悉的客户信息保密。</p></section>`,
  button: '同意并签署',
  sign: ({ id }) => unsigned.remove(id),
})

/** The URL of the page for signing; with `first` the user must sign from now on. */
export function signingAddress(call: Pick<Call, 'user' | 'origin'>, first = false): string {
  if (first) unsigned.add({ id: call.user.id })
  return pageFor(call)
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
      .filter(
        (user) =>
          kindsOf(user).some((kind) => kind === UserRole.SERVICE_ENGINEER || kind === UserRole.WT_ARTISAN) &&
          !unsigned.get(user.id),
      )
      .map(({ id, name }) => ({ id, title: name })),
  run: (id) => void unsigned.add({ id }),
})

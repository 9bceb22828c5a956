/*
 * Decides who may see a policy and produces the PDF certificate that belongs to it. `issue` builds
 * the file under the keeper registered here and stores the file's code in `policy.document`. The
 * keeper goes the other way: from a code to the policy that holds it, and then through `maySee`,
 * the rule that the policy list applies as well. A change to that rule therefore affects the list
 * and the files together.
 */
import { date } from '../../../src/lib/date'
import { refuse } from '../../on'
import { makerSteps } from '../../scenarios'
import { users, who, type User, isAdministrator } from '../../who'
import { keepers, madeFile } from '../files'
import { idCardShown } from '../people/record'
import { policies, priceOf, type Policy } from './policies'

const step = makerSteps('保险')

/** Administrators see all policies of their provider, everybody else those for himself and those that he has bought. */
export const maySee = (policy: Policy, user: User, administers = isAdministrator(user)) =>
  policy.engineerId === user.id ||
  policy.buyerId === user.id ||
  (administers && !!policy.supplierId && policy.supplierId === user.supplierId)

const KEEPER = 'policies'
// `issue` overwrites the code, so only the current document of a policy matches. After a
// correction, the former code finds no policy and the answer is false, as it is for an unknown
// user.
keepers.set(KEEPER, ({ attachCode }, userId) => {
  const user = users.get(userId)
  return !!user && !!policies.find((one) => one.document === attachCode && maySee(one, user))
})

const day = (time: number) => date(time, 'yyyy-MM-dd')

/**
 * Issues the document of a policy. The insurer sends it some time after the purchase, and sometimes sends a corrected
 * one.
 */
export function issue(policy: Policy): void {
  // The insured and the buyer must both exist as users, because the results are destructured
  // without a check.
  const { name } = who(policy.engineerId)!
  const { supplierName } = who(policy.buyerId)!
  const sum = policy.policyType === 1 ? '300,000' : '1,000,000'
  policy.document = madeFile(
    `${name}意外保险单.pdf`,
    {
      pdf: [
        {
          title: '团体意外伤害保险凭证',
          text: [
            `投保单位|${supplierName}`,
            `被保险人|${name}`,
            `身份证号|${idCardShown(policy.engineerId)}`,
            `保障期限|${day(policy.start)} 00:00 至 ${day(policy.end)} 24:00`,
            `意外伤害保额|${sum} 元`,
            `保险费|${priceOf(policy)} 元`,
            `服务需求|${policy.demandNo || policy.workOrderCode || '—'}`,
            '被保险人在保障期限内从事安防设备安装、维护时遭受意外伤害的，按团体保险合同给付保险金。',
            '出险后请在24小时内报案，重大事故请在12小时内报案。',
          ],
        },
      ],
    },
    { guarded: true, keeper: KEEPER },
  ).attachCode
}

step('issuePolicy', {
  title: '出具保单文件',
  // Policies still without a document, the latest purchase first. `issue` fills `document`, which
  // takes a policy off this list.
  records: () =>
    policies
      .filter(({ document }) => !document)
      .sort((a, b) => b.time - a.time)
      .map((one) => ({
        id: one.id,
        title: `${who(one.engineerId)?.name} ${day(one.start)} ~ ${day(one.end)}`,
      })),
  run: (id) => issue(policies.get(id) ?? refuse('保单不存在')),
})

import { UserRole } from '../../../src/lib/roles'
import { checkInfo, updateIsSoleProprietorship } from '../../../src/api/money'
import { on } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection } from '../../store'
import { kindsOf, users } from '../../who'

const step = makerSteps('钱包与积分')

/** Who is also the legal representative of a sole proprietorship; `asked`: he must answer the question. */
const proprietors = collection<{ id: string; asked: boolean; answer?: boolean }>('proprietors')

/** The user's answer; null if there is none yet. */
export const soleProprietorship = (userId: string) => proprietors.get(userId)?.answer ?? null

on(checkInfo, ({ user }) => ({ showSoleProprietorshipModal: !!proprietors.get(user.id)?.asked }))

on(updateIsSoleProprietorship, ({ data, user }) => {
  proprietors.add({ id: user.id, asked: false, answer: data.isSoleProprietorship })
  return true
})

step('taxQuestion', {
  title: '询问是否为个体工商户法定代表人',
  records: () =>
    users
      .filter((user) => kindsOf(user).includes(UserRole.WT_ARTISAN) && !proprietors.get(user.id)?.asked)
      .map(({ id, name }) => ({ id, title: name })),
  run: (id) => void proprietors.add({ id, asked: true }),
})

import { countNotPassBasicCert } from '../../../src/api/knowledge'
import { on } from '../../on'
import { seed } from '../../scenarios'
import { collection } from '../../store'
import { users } from '../../who'

// ---- Basic certificates, which whoever works for the maker has to pass ----

export const BASIC_CERTIFICATES = ['安全生产基础', '客户服务规范', '高处作业基础'] as const

/** A basic certificate that a user has passed. */
const passed = collection<{ id: string; userId: string; name: string }>('passedCertificates')

export const passedBy = (userId: string) =>
  passed.filter((one) => one.userId === userId).map(({ name }) => name)

on(countNotPassBasicCert, ({ user }) => BASIC_CERTIFICATES.length - passedBy(user.id).length)

seed('certificates', ['accounts'], () => {
  // Most have one or two to go.
  users.all().forEach(({ id }, index) => {
    for (const name of BASIC_CERTIFICATES.slice(0, index % 3))
      passed.add({ id: `${id} ${name}`, userId: id, name })
  })
})

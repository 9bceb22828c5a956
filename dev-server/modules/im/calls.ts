import { getVQInfoList } from '../../../src/api/im'
import { on } from '../../on'
import { who } from '../../who'

const listOf = (text: unknown) =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)

/** Under which names people are called, in the order asked. A token is an address: who may answer, the login decides. */
on(getVQInfoList, ({ data }) =>
  [...listOf(data.accountIds), ...listOf(data.userAccounts)].flatMap((name) => {
    const person = who(name)
    if (!person?.imAccount) return []
    return {
      token: `call-${person.imAccount}`,
      userId: person.id,
      userName: person.name,
      accountId: person.imAccount,
      quzelId: `quzel-${person.id}`,
      isMeeting: 0,
      callId: '',
    }
  }),
)

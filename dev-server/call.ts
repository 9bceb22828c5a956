import type { Endpoint } from '../src/api/endpoint'
import { handlers, Refusal, Whole, type Address } from './on'
import { pathOf } from './path'
import { who, type Session } from './who'

/**
 * Calls a handler directly as a person, without HTTP, for seeds, maker steps and tests: `const order = await
 * as('13900000000')(signin, { orderCode })` answers the handler's `data` and throws its refusal. `role` names the
 * kind of role to act in, the first one by default.
 */
export function as(account: string, role?: string) {
  return async <Answer, Data>(endpoint: Address<Answer, Data>, data?: Data, more = ''): Promise<Answer> => {
    const user = who(account)
    if (!user) throw new Error(`Nobody is called ${account}`)
    // What goes over the wire is text and JSON; a handler must not meet anything else here.
    const wired = JSON.parse(JSON.stringify(data ?? {})) as Record<string, unknown>
    if (endpoint.method === 'GET')
      for (const [name, value] of Object.entries(wired))
        if (typeof value === 'number' || typeof value === 'boolean') wired[name] = String(value)
    const path = pathOf(endpoint.address)
    const handler = handlers.find(
      (one) =>
        one.endpoint.method === endpoint.method &&
        pathOf(one.endpoint.address) === path &&
        (!one.when || one.when(wired as never)),
    )
    if (!handler) throw new Error(`Nothing answers ${endpoint.method} ${path}`)
    const answer = await handler.run({
      data: wired,
      tail: (endpoint as Endpoint).options?.tail?.(data, more) ?? '',
      user,
      role: user.roleList.find((one) => one.roleDistribute === role) ?? user.roleList[0]!,
      session: { id: '', token: '', reflushToken: '', userId: user.id } as Session,
      files: [],
      headers: new Headers(),
      out: new Headers(),
      origin: '',
    } as never)
    if (!(answer instanceof Whole)) return answer as Answer
    const { code, status, message, msg } = answer.body
    if ((code !== undefined && code !== '000') || (status !== undefined && status !== 0))
      throw new Refusal(String(message ?? msg ?? ''), (code ?? status) as string, answer.body.data)
    return answer.body.data as Answer
  }
}

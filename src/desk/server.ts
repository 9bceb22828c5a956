/** Turns a switch of the development server. Answers the result, and how far the server's clock is ahead. */
export async function turn<T>(name: string, how: object = {}): Promise<{ data: T; ahead: number }> {
  const reply = await fetch(`/dev/${name}`, { method: 'POST', body: JSON.stringify(how) })
  return { data: (await reply.json()) as T, ahead: Number(reply.headers.get('x-clock-offset')) }
}

export interface Account {
  phone: string
  name: string
  supplierName: string
  roles: string[]
}

export const accounts = async (): Promise<Account[]> =>
  (await (await fetch('/dev/accounts')).json()) as Account[]

/** A page, as route table and features describe it. */
export interface ShownPage {
  address: string
  title: string
  file?: string
}
export const pages = async (): Promise<ShownPage[]> =>
  (await (await fetch('/dev/pages')).json()) as ShownPage[]

/** The code that the development server accepts for every login. */
export const SMS_CODE = '246810'

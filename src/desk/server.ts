/** A switch of the development server. Answers what it says, and how far its clock is ahead. */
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

/** What the route table and the features say of a page. */
export interface ShownPage {
  address: string
  title: string
  file?: string
}
export const pages = async (): Promise<ShownPage[]> =>
  (await (await fetch('/dev/pages')).json()) as ShownPage[]

/** The development server takes this one from everybody. */
export const SMS_CODE = '246810'

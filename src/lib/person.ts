/**
 * Somebody who works on an order. The server's records name his fields differently; `personOf` in `api` reads them
 * all.
 */
export interface Person {
  id: string
  name: string
  phone: string
  idCard: string
  /** His picture's address. */
  picture: string
  isTemporary: boolean
  /** Can't be chosen just now. */
  isUnavailable: boolean
  certificates: { name: string; passed: boolean }[]
  /** His experience: the number of jobs by kind of site and solution. */
  experience: { setting: string; scheme: string; times: number }[]
}

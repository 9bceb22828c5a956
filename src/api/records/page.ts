/** One page of a list (pagination), with the number of all rows. */
export interface Rows<T> {
  list: T[]
  total: number
}

/** One page of a list, and how many rows match in all. */
export interface Rows<T> {
  list: T[]
  total: number
}

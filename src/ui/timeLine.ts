/** An event of a `TimeLine`. */
export interface Step {
  title?: string
  text?: string
  time?: string
  /** Hasn't happened yet. */
  due?: boolean
}

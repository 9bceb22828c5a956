/** An event of a `TimeLine`. */
export interface Step {
  title?: string
  text?: string
  time?: string
  /** The event is still to come. */
  due?: boolean
}

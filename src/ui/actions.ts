/** An action of a `SwipeRow`. */
export interface RowAction {
  name: string
  /** Its colour; grey by default. */
  look?: 'primary' | 'warning' | 'danger'
}

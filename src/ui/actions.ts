/** An action of a `SwipeRow`. */
export interface RowAction {
  name: string
  /** Its colour; grey without. */
  look?: 'primary' | 'warning' | 'danger'
}

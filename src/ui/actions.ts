/** What can be done with a row, behind a swipe to the left (`SwipeRow`). */
export interface RowAction {
  name: string
  /** Its colour; grey without. */
  look?: 'primary' | 'warning' | 'danger'
}

/** An option of `OptionPicker`, with its sub-options on the next level. */
export interface Option<Below = unknown> {
  value: string | number
  label: string
  children?: Below[]
}

/** One of several in `OptionPicker`. What hangs below it stands on the next level. */
export interface Option<Below = unknown> {
  value: string | number
  label: string
  children?: Below[]
}

/** Opens the browser's file picker; answers nothing when the user cancels. `accept` as in an `<input>`. */
export function pick(wanted: { accept: string; multiple?: boolean; capture?: string }): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), { type: 'file', hidden: true }, wanted)
  // An iPhone may garbage-collect an input outside the document before its user has chosen.
  document.body.append(input)
  return new Promise<File[]>((resolve) => {
    input.oncancel = () => resolve([])
    input.onchange = () => resolve([...(input.files ?? [])])
    input.click()
  }).finally(() => input.remove())
}

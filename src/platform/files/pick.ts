/** Opens the phone's own choice of files; nothing where the user leaves it. `accept` as a browser reads it. */
export function pick(wanted: { accept: string; multiple?: boolean; capture?: string }): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), { type: 'file', hidden: true }, wanted)
  // An iPhone may forget one that stands nowhere before its user has chosen.
  document.body.append(input)
  return new Promise<File[]>((resolve) => {
    input.oncancel = () => resolve([])
    input.onchange = () => resolve([...(input.files ?? [])])
    input.click()
  }).finally(() => input.remove())
}

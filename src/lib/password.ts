/** What lies side by side on a keyboard, in a row or in a column; the last columns also as a Chinese keyboard writes them. */
const rows = ['01234567890', 'qwertyuiop', 'asdfghjkl', 'zxcvbnm']
const columns = ['1qaz', '2wsx', '3edc', '4rfv', '5tgb', '6yhn', '7ujm', '8ik,', '8ik，', '9ol.', '9ol。']
const sequences = [...rows, ...columns, '0p;/', '0p；。'].flatMap((sequence) => {
  const back = [...sequence].reverse().join('')
  return [sequence, sequence.toUpperCase(), back, back.toUpperCase()]
})

/** False when `length` characters in a row are neighbours on the keyboard, in either direction. */
export function checkLateralInput(text: string, length: number): boolean {
  for (let at = 0; at + length <= text.length; at++) {
    const part = text.slice(at, at + length)
    if (sequences.some((sequence) => sequence.includes(part))) return false
  }
  return true
}

/** False when four characters in a row count up or down, as "1234" or "dcba". */
export function validContinuousStrCorrected(text: string): boolean {
  const steps = Array.from({ length: Math.max(0, text.length - 1) }, (_, at) =>
    String(text.charCodeAt(at + 1) - text.charCodeAt(at)),
  )
  return !steps.some(
    (step, at) => ['1', '-1'].includes(step) && steps[at + 1] === step && steps[at + 2] === step,
  )
}

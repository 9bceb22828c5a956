/** The rows and columns of a keyboard; the last columns also as a Chinese keyboard writes them. */
const rows = ['01234567890', 'qwertyuiop', 'asdfghjkl', 'zxcvbnm']
const columns = ['1qaz', '2wsx', '3edc', '4rfv', '5tgb', '6yhn', '7ujm', '8ik,', '8ik，', '9ol.', '9ol。']
const sequences = [...rows, ...columns, '0p;/', '0p；。'].flatMap((sequence) => {
  const back = [...sequence].reverse().join('')
  return [sequence, sequence.toUpperCase(), back, back.toUpperCase()]
})

/** Validation: false when `length` characters in a row are neighbours on the keyboard, in either direction. */
export function checkLateralInput(text: string, length: number): boolean {
  for (let at = 0; at + length <= text.length; at++) {
    const part = text.slice(at, at + length)
    if (sequences.some((sequence) => sequence.includes(part))) return false
  }
  return true
}

/** Validation: false when four characters in a row count up or down, as "1234" or "dcba". */
export function validContinuousStrCorrected(text: string): boolean {
  const steps = Array.from({ length: Math.max(0, text.length - 1) }, (_, at) =>
    String(text.charCodeAt(at + 1) - text.charCodeAt(at)),
  )
  return !steps.some(
    (step, at) => ['1', '-1'].includes(step) && steps[at + 1] === step && steps[at + 2] === step,
  )
}

const kinds = [/[a-z]/, /[A-Z]/, /\d/, /[^\da-zA-Z]/]

/**
 * Validation of a new password: why it is too easy to guess, in words for the user; undefined when it is good enough.
 */
export function passwordFault(text: string): string | undefined {
  if (text.length < 8 || text.length > 20) return '密码长度应为8至20位'
  if (/\s|[^\x20-\x7e]/.test(text)) return '密码不能包含空格、中文等字符'
  if (kinds.filter((kind) => kind.test(text)).length < 3)
    return '密码应包含大写字母、小写字母、数字、符号中的至少三种'
  if (!checkLateralInput(text, 4)) return '密码不能包含键盘上连续的4个字符'
  if (!validContinuousStrCorrected(text)) return '密码不能包含连续的4个字符'
}

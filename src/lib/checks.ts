/** Validation: whether a text is a Chinese mobile number. */
export const isPhone = (text = ''): boolean => /^1[3-9]\d{9}$/.test(text)

/** The digits of a phone number, without the country code that many phones write before it. */
export function phoneDigits(text: string): string {
  const digits = text.replace(/\D/g, '')
  return digits.length > 11 ? digits.replace(/^(00)?86(?=1)/, '') : digits
}

/** Validation: whether a text has the form of an identity number. The check digit isn't verified. */
export const idCard = (text = ''): boolean =>
  /^[1-9]\d{5}[1-9]\d{3}(0\d|1[012])([012]\d|3[01])\d{3}[\dX]$/.test(text)

/** A Chinese mobile number. */
export const isPhone = (text = ''): boolean => /^1[3-9]\d{9}$/.test(text)

/** An identity number by its form; the check digit isn't computed. */
export const idCard = (text = ''): boolean =>
  /^[1-9]\d{5}[1-9]\d{3}(0\d|1[012])([012]\d|3[01])\d{3}[\dX]$/.test(text)

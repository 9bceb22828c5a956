/**
 * On disk long texts are bytes, and become strings only when somebody reads them: a start, which reads everything,
 * would take 13 ms longer with an engineer's orders as strings. Half of a surrogate pair would get lost, so such a text
 * stays as it is.
 */
export const packed = (value: unknown): unknown =>
  typeof value === 'string' && value.length > 500 && !/\p{Surrogate}/u.test(value)
    ? new TextEncoder().encode(value)
    : value

export const unpacked = (value: unknown): unknown =>
  value instanceof Uint8Array ? new TextDecoder('utf-8', { ignoreBOM: true }).decode(value) : value

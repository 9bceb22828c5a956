/** Escapes a text for HTML, also for attributes; "" for no value. */
export const escaped = (text: unknown): string =>
  String(text ?? '').replace(/[<>&"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

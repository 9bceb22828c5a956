/** A text as it may stand in a page, also in an attribute; nothing for none. */
export const escaped = (text: unknown): string =>
  String(text ?? '').replace(/[<>&"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

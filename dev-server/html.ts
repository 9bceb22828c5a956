/** Text copied from documents can contain these characters, with which no drawing is valid. */
// oxlint-disable-next-line no-control-regex
const CONTROLS = /[\0-\x08\x0b\x0c\x0e-\x1f\ufffe\uffff]/g

/** Escapes a text for HTML and SVG, also for attributes; "" for no value. */
export const escaped = (text: unknown): string =>
  String(text ?? '')
    .replace(CONTROLS, '')
    .replace(/[<>&"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

import { remembered } from './store'

const next = () => remembered('verdicts', () => new Map<string, string[]>())

/**
 * The result of a simulated check ("helmet", "face", "photo", "invoice", "ocr"): `usual`, unless a switch has set
 * another one for the next check.
 */
export const verdict = (kind: string, usual: string): string => next().get(kind)?.shift() ?? usual

export function setVerdict(kind: string, result: string): void {
  const waiting = next().get(kind)
  if (waiting) waiting.push(result)
  else next().set(kind, [result])
}

export const clearVerdicts = () => next().clear()

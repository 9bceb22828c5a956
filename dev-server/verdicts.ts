import { remembered } from './store'

const next = () => remembered('verdicts', () => new Map<string, string[]>())

/** What a switch said the next judgement of a kind is to be ("helmet", "face", "photo", "invoice", "ocr"). */
export const verdict = (kind: string, usual: string): string => next().get(kind)?.shift() ?? usual

export function setVerdict(kind: string, result: string): void {
  const waiting = next().get(kind)
  if (waiting) waiting.push(result)
  else next().set(kind, [result])
}

export const clearVerdicts = () => next().clear()

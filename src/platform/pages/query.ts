import { copy } from '../storage/copy'

/** Serialises a page's query: numbers and flags become texts, records and lists copies. */
export function sendable(query: object = {}): Record<string, unknown> {
  const sent: Record<string, unknown> = {}
  for (const [key, value] of Object.entries(query)) {
    if (value === undefined || value === null) continue
    sent[key] = typeof value === 'object' ? copy(value, true) : String(value)
  }
  return sent
}

/**
 * Parses an address with its query string. Parameters that hold a JSON record or list are parsed; everything else
 * stays text.
 */
export function readUrl(url: string): { path: string; query: Record<string, unknown> } {
  const cut = url.indexOf('?')
  const query: Record<string, unknown> = {}
  if (cut >= 0)
    for (const pair of url.slice(cut + 1).split('&')) {
      const at = pair.indexOf('=')
      if (at > 0) query[decode(pair.slice(0, at))] = value(decode(pair.slice(at + 1)))
    }
  return { path: cut < 0 ? url : url.slice(0, cut), query }
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

function value(text: string): unknown {
  if (!/^\s*(\{.*\}|\[.*\])\s*$/s.test(text)) return text
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Resolves a relative path against the address of the page that it is opened from. */
export function resolve(path: string, from: string): string {
  if (path.startsWith('/')) return path.slice(1)
  const steps = from.split('/').slice(0, -1)
  for (const step of path.split('/')) {
    if (step === '..') steps.pop()
    else if (step !== '.' && step) steps.push(step)
  }
  return steps.join('/')
}

import { emojiRegExp } from './emoji'

/** A segment of a message's text, by how it is shown. */
export interface Segment {
  type: 'text' | 'emoji' | 'link' | 'Ait'
  value: string
}

const links = /https?:\/\/\S+/gi

/** Splits each plain segment at the matches of a pattern; a match becomes a segment of its own. */
const cut = (segments: Segment[], at: RegExp, type: Segment['type']): Segment[] =>
  segments.flatMap((segment) => {
    if (segment.type !== 'text') return segment
    const found = segment.value.match(at) ?? []
    return segment.value
      .split(at)
      .flatMap((value, index): Segment[] => [
        { type: 'text', value },
        ...(found[index] ? [{ type, value: found[index] }] : []),
      ])
  })

/** The mentions in a message, as they stand in its text. */
function mentionsIn(ext: string): string[] {
  try {
    const { yxAitMsg = {} } = (JSON.parse(ext) ?? {}) as { yxAitMsg?: Record<string, { text: string }> }
    return Object.values(yxAitMsg).map(({ text }) => text)
  } catch {
    return []
  }
}

/**
 * Parses a message into segments: plain text, emoji, links and mentions. `ext` is the message's extension; an invalid
 * one counts as no mentions.
 */
export function parseText(text: string | undefined, ext?: string): Segment[] {
  if (!text) return []
  const whole: Segment[] = [{ type: 'text', value: text }]
  // A fast path: lists draw a hundred texts at once, most of them plain.
  const signs = text.includes('[') ? cut(whole, emojiRegExp, 'emoji') : whole
  const parts = text.includes('://') ? cut(signs, links, 'link') : signs
  const mentions = ext ? mentionsIn(ext).filter(Boolean) : []
  return mentions.reduce(
    (segments, name) => cut(segments, new RegExp(name.replace(/[$()*+.?[\\\]^{|}]/g, '\\$&'), 'gi'), 'Ait'),
    parts,
  )
}

import { createEncoder } from 'wasm-media-encoders'
import code from 'wasm-media-encoders/wasm/mp3?url'

/** A worker that encodes sound as MP3. It is sent the sample rate, then samples, and at the end "end". */
export type Sent = number | Float32Array | 'end'
/** It answers with a piece of the file about each second, then "end"; undefined if it fails. */
export type Made = Blob | 'end' | undefined

const BITRATE = 192
/** The bytes of one second. */
const PIECE = (BITRATE * 1000) / 8
let parts: Uint8Array<ArrayBuffer>[] = []
let size = 0
const begun = createEncoder('audio/mpeg', code)

const answer = (made: Made) => postMessage(made)

let last: Promise<void> = Promise.resolve()
addEventListener('message', ({ data }: MessageEvent<Sent>) => {
  last = last.then(() => take(data))
  last.catch(() => answer(undefined))
})

async function take(data: Sent): Promise<void> {
  const encoder = await begun
  if (typeof data === 'number')
    return encoder.configure({ sampleRate: data as 44100, channels: 1, bitrate: BITRATE })
  // The encoder reuses its output buffer, so each part is copied.
  const part = new Uint8Array(data === 'end' ? encoder.finalize() : encoder.encode([data]))
  parts.push(part)
  size += part.length
  if (data !== 'end' && size < PIECE) return
  answer(new Blob(parts, { type: 'audio/mpeg' }))
  parts = []
  size = 0
  if (data === 'end') answer('end')
}

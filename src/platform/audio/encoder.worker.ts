import { createEncoder } from 'wasm-media-encoders'
import code from 'wasm-media-encoders/wasm/mp3?url'

/** A worker that encodes sound as MP3. It is sent the sample rate, then samples, and at the end "end". */
export type Sent = number | Float32Array | 'end'

const BITRATE = 192
const parts: Uint8Array<ArrayBuffer>[] = []
const begun = createEncoder('audio/mpeg', code)

let last: Promise<void> = Promise.resolve()
addEventListener('message', ({ data }: MessageEvent<Sent>) => {
  last = last.then(() => take(data))
  last.catch(() => postMessage(undefined))
})

async function take(data: Sent): Promise<void> {
  const encoder = await begun
  if (typeof data === 'number')
    return encoder.configure({ sampleRate: data as 44100, channels: 1, bitrate: BITRATE })
  // The encoder reuses its output buffer, so each part is copied.
  parts.push(new Uint8Array(data === 'end' ? encoder.finalize() : encoder.encode([data])))
  if (data === 'end') postMessage(new Blob(parts, { type: 'audio/mpeg' }))
}

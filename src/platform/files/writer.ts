import type { Sent } from './writer.worker'
import code from './writer.worker?worker&url'

export interface Writer {
  /** Sends the next piece, or what to do. It has to be awaited before the next call. */
  send: (sent: Exclude<Sent, string[]>) => Promise<void>
  /** Releases the file, also after a failure. What hasn't been flushed may be lost. */
  close: () => void
}

/**
 * Opens a file in a worker. Only there does a browser write into the file itself, so that a crash leaves what has been
 * written. The file exists and is empty; `placeOf` answers its place.
 */
export async function openWriter(place: string[]): Promise<Writer> {
  const worker = new Worker(code, { type: 'module' })
  const close = () => worker.terminate()
  const send = (sent: Sent) =>
    new Promise<void>((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<string>) =>
        data ? reject(new DOMException('The file could not be written', data)) : resolve()
      worker.onerror = () => reject(new Error('The writer could not be loaded'))
      worker.postMessage(sent)
    })
  await send(place).catch((error) => {
    close()
    throw error
  })
  return { send, close }
}

/** Writes a whole file, for browsers that allow it only in a worker, as on iPhones before iOS 26. */
export async function writeBeside(
  place: string[],
  content: Blob | ReadableStream<Uint8Array>,
): Promise<void> {
  const { send, close } = await openWriter(place)
  try {
    if (content instanceof Blob) await send(content)
    else {
      const reader = content.getReader()
      for (let part = await reader.read(); !part.done; part = await reader.read())
        await send(part.value as Uint8Array<ArrayBuffer>)
    }
    await send('end')
  } finally {
    close()
  }
}

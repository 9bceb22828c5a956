import type { Sent } from './writer.worker'
import code from './writer.worker?worker&url'

/**
 * Writes a file through a worker, for browsers that allow it only there, as on iPhones before iOS 26. `place` is the
 * path of folders and the file, which exists and is empty.
 */
export async function writeBeside(
  place: string[],
  content: Blob | ReadableStream<Uint8Array>,
): Promise<void> {
  const worker = new Worker(code, { type: 'module' })
  const send = (sent: Sent) =>
    new Promise<void>((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<string>) =>
        data ? reject(new DOMException('The file could not be written', data)) : resolve()
      worker.onerror = () => reject(new Error('The writer could not be loaded'))
      worker.postMessage(sent)
    })
  try {
    await send(place)
    if (content instanceof Blob) await send(content)
    else {
      const reader = content.getReader()
      for (let part = await reader.read(); !part.done; part = await reader.read())
        await send(part.value as Uint8Array<ArrayBuffer>)
    }
    await send('end')
  } finally {
    worker.terminate()
  }
}

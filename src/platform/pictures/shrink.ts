export interface Shrinking {
  picture: Blob
  /** How much of its size stays, or how wide it is to become. */
  scale?: number
  width?: number
  quality: number
  type: 'image/jpeg' | 'image/png'
}

let worker: Worker | undefined
let last: Promise<unknown> = Promise.resolve()

/** Away from the screen's own thread, and one after the other: a photo takes 50 MB while it is open. */
export function shrink(asked: Shrinking): Promise<Blob> {
  const done = last.then(() => send(asked))
  last = done.catch(() => {})
  return done
}

function send(asked: Shrinking): Promise<Blob> {
  const helper = (worker ??= new Worker(new URL('./shrink.worker.ts', import.meta.url), { type: 'module' }))
  return new Promise((resolve, reject) => {
    helper.onmessage = ({ data }: MessageEvent<Blob | string>) =>
      typeof data === 'string' ? reject(new Error(data)) : resolve(data)
    helper.onerror = ({ message }) => {
      worker = undefined
      reject(new Error(message))
    }
    helper.postMessage(asked)
  })
}

export interface Shrinking {
  picture: Blob
  /** A factor, or the new width. */
  scale?: number
  width?: number
  quality: number
  type: 'image/jpeg' | 'image/png'
}

let worker: Worker | undefined
let last: Promise<unknown> = Promise.resolve()

/** Scales a picture down in a worker. Calls are queued, since a decoded photo takes 50 MB. */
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

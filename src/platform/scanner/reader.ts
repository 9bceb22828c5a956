/*
 * Hands pictures to a worker and turns its messages into promises: a string means failure,
 * anything else is the result.
 */
import type { Kind, Scanned } from '.'
import type { Asked } from './reader.worker'
import readerCode from './reader.worker?worker&url'

export interface Reader {
  /** Answers the code in a picture, or undefined where there is none. */
  read: (picture: ImageBitmap | Blob, kind: Kind) => Promise<Scanned | undefined>
  close: () => void
}

/** Starts a worker that reads codes. */
export function openReader(): Reader {
  const worker = new Worker(readerCode, { type: 'module' })
  const failed = { errMsg: '扫码没有加载完整，请连接网络后重试' }
  // Remembered because the worker may fail between reads; a later read then rejects at once
  // instead of waiting for an answer.
  let broken = false
  worker.addEventListener('error', () => (broken = true))
  return {
    read: (picture, kind) =>
      new Promise((resolve, reject) => {
        if (broken) return reject(failed)
        // Each read replaces the handlers, so await one answer before asking again.
        worker.onmessage = ({ data }: MessageEvent<Scanned | string | undefined>) => {
          if (typeof data !== 'string') return resolve(data)
          console.warn('A picture could not be read', data)
          reject(failed)
        }
        worker.onerror = () => reject(failed)
        // A bitmap is transferred, so the caller can't use it afterwards.
        worker.postMessage({ picture, kind } satisfies Asked, picture instanceof ImageBitmap ? [picture] : [])
      }),
    close: () => worker.terminate(),
  }
}

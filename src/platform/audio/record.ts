import { date, now } from '@/lib/time'
import { openMicrophone } from '../calls/media'
import { files } from '../files'
import type { Sent } from './encoder.worker'
import encoderCode from './encoder.worker?worker&url'
import tapCode from './tap.js?url&no-inline'

export interface Recorded {
  /** The path of the MP3 file on this phone. */
  path: string
  /** Milliseconds. */
  duration: number
}

export interface Recording {
  /** Stops recording and answers the recorded file. */
  stop(): Promise<Recorded>
  /** Stops recording and deletes what was recorded. */
  cancel(): void
}

const RATE = 44_100

/** Records from the microphone. Rejects with `{errMsg}` in words for the user. */
export async function record(): Promise<Recording> {
  const microphone = await openMicrophone()
  const sound = new AudioContext({ sampleRate: RATE })
  const worker = new Worker(encoderCode, { type: 'module' })
  const send = (data: Sent) => worker.postMessage(data)
  const close = () => {
    microphone.close()
    void sound.close()
  }
  try {
    await sound.audioWorklet.addModule(tapCode)
    const tap = new AudioWorkletNode(sound, 'tap', { numberOfOutputs: 0 })
    send(sound.sampleRate)
    tap.port.onmessage = ({ data }: MessageEvent<Float32Array>) => send(data)
    sound.createMediaStreamSource(new MediaStream([microphone.track])).connect(tap)
    await sound.resume()
  } catch (error) {
    close()
    worker.terminate()
    throw error
  }
  const from = performance.now()
  return {
    async stop() {
      const duration = Math.round(performance.now() - from)
      close()
      try {
        const voice = await encoded(worker, () => send('end'))
        return {
          path: await files.keep(voice, `VOICE_${date(now(), 'yyyyMMdd_hhmmss')}.mp3`, 'voices'),
          duration,
        }
      } finally {
        worker.terminate()
      }
    },
    cancel() {
      close()
      worker.terminate()
    },
  }
}

function encoded(worker: Worker, end: () => void): Promise<Blob> {
  return new Promise((resolve, reject) => {
    const failed = () => reject({ errMsg: '录音失败，请重试' })
    worker.onerror = failed
    worker.onmessage = ({ data }: MessageEvent<Blob | undefined>) => (data?.size ? resolve(data) : failed())
    end()
  })
}

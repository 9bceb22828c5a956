import { date } from '@/lib/date'
import { now } from '@/lib/time'
import { openMicrophone } from '../calls/media'
import { files } from '../files'
import { grow, type Growing } from '../files/growing'
import type { Made, Sent } from './encoder.worker'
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

const keepVoice = (voice: Blob) => files.keep(voice, `VOICE_${date(now(), 'yyyyMMdd_hhmmss')}.mp3`, 'voices')

/**
 * Records from the microphone. Rejects with `{errMsg}` in words for the user. `soFar` gets what a crash would leave, about
 * each second.
 */
export async function record(soFar: (recorded: Recorded) => void): Promise<Recording> {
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
  const lasted = () => Math.round(performance.now() - from)
  const growing = grow(keepVoice, (path) => soFar({ path, duration: lasted() }))
  const voice = encoded(worker, growing)
  // It is awaited when the user stops.
  voice.catch(() => {})
  return {
    async stop() {
      const duration = lasted()
      close()
      send('end')
      try {
        return { path: await growing.end(await voice), duration }
      } finally {
        worker.terminate()
      }
    },
    cancel() {
      close()
      worker.terminate()
      growing.drop()
    },
  }
}

/** Writes the pieces to disk as they come, and answers all of them at the end. */
function encoded(worker: Worker, growing: Growing): Promise<Blob> {
  return new Promise((resolve, reject) => {
    const pieces: Blob[] = []
    const failed = () => reject({ errMsg: '录音失败，请重试' })
    worker.onerror = failed
    worker.onmessage = ({ data }: MessageEvent<Made>) => {
      if (data instanceof Blob) {
        pieces.push(data)
        growing.add(data)
      } else if (data && pieces.some(({ size }) => size)) resolve(new Blob(pieces, { type: 'audio/mpeg' }))
      else failed()
    }
  })
}

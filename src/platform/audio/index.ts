import { ref } from 'vue'
import { files } from '../files'

export type { Recorded, Recording } from './record'

/** The address of what plays now; empty while nothing does. */
export const playing = ref('')
let player: HTMLAudioElement | undefined

/** Plays a sound from a server or from this phone, and stops the one before. Rejects when it can't be loaded. */
export async function play(address: string): Promise<void> {
  stopPlaying()
  playing.value = address
  const mine = (player = new Audio())
  const end = () => {
    if (player === mine) stopPlaying()
  }
  mine.onended = mine.onerror = end
  try {
    mine.src = await files.url(address)
    if (player === mine) await mine.play()
  } catch (error) {
    if (player !== mine) return
    end()
    throw error
  }
}

export function stopPlaying(): void {
  player?.pause()
  player = undefined
  playing.value = ''
}

/** Prefetches the recorder's code before the user begins to speak. */
export const loadRecorder = () => import('./record')

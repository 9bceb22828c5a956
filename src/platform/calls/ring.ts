import { device } from '../device'

/** The ringtone, with the pattern of its vibration (`hum`), and the dialling tone. */
const sounds = {
  called: { every: 3000, notes: [659, 784, 988, 784, 659, 784, 988], length: 0.16, hum: [400, 200, 400] },
  calling: { every: 5000, notes: [450], length: 1, hum: [] },
}

/** Plays all tones, and sleeps in between. */
let sound: AudioContext | undefined
let rings = false
const sleep = () => void (rings || sound?.suspend().catch(() => {}))

// An iPhone starts a context only within a tap, and nobody touches a phone that is being called. So the first tap
// starts it.
const taps = ['touchend', 'click'] as const
async function prepare() {
  sound ??= new AudioContext()
  // Settles only if this was a tap, and not the end of a scroll.
  await sound.resume()
  for (const tap of taps) removeEventListener(tap, prepare, true)
  sleep()
}
if (device.system === 'ios') for (const tap of taps) addEventListener(tap, prepare, true)

/** Rings until the returned function is called. */
export function ring(kind: keyof typeof sounds): () => void {
  // Browsers block sound on a page that nobody has touched yet.
  if (!navigator.userActivation?.hasBeenActive) return () => {}
  const { every, notes, length, hum } = sounds[kind]
  const player = (sound ??= new AudioContext())
  rings = true
  player.resume().catch(() => {})
  const [note, loudness] = [player.createOscillator(), player.createGain()]
  note.connect(loudness).connect(player.destination)
  loudness.gain.value = 0
  note.start()
  const play = () => {
    for (const [index, pitch] of notes.entries()) {
      const begin = player.currentTime + index * (length + 0.04)
      note.frequency.setValueAtTime(pitch, begin)
      loudness.gain.setTargetAtTime(0.12, begin, 0.01)
      loudness.gain.setTargetAtTime(0, begin + length, 0.02)
    }
    if (hum.length) navigator.vibrate?.(hum)
  }
  play()
  const ringing = setInterval(play, every)
  return () => {
    clearInterval(ringing)
    navigator.vibrate?.(0)
    note.stop()
    loudness.disconnect()
    rings = false
    sleep()
  }
}

/** The ringtone, with the pattern of its vibration (`hum`), and the dialling tone. */
const sounds = {
  called: { every: 3000, notes: [659, 784, 988, 784, 659, 784, 988], length: 0.16, hum: [400, 200, 400] },
  calling: { every: 5000, notes: [450], length: 1, hum: [] },
}

/** Rings until the returned function is called. */
export function ring(kind: keyof typeof sounds): () => void {
  // Browsers block sound on a page that nobody has touched yet.
  if (!navigator.userActivation?.hasBeenActive) return () => {}
  const { every, notes, length, hum } = sounds[kind]
  const sound = new AudioContext()
  const [note, loudness] = [sound.createOscillator(), sound.createGain()]
  note.connect(loudness).connect(sound.destination)
  loudness.gain.value = 0
  note.start()
  const play = () => {
    for (const [index, pitch] of notes.entries()) {
      const begin = sound.currentTime + index * (length + 0.04)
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
    void sound.close()
  }
}

/*
 * Keeps one oscillator running at zero loudness and lets it swell for two notes every two seconds.
 * The sound goes only into the returned track, not to the speakers.
 */
import type { Microphone } from './media'

/** Stands in for a desk's microphone: a stream with two soft notes, repeated. */
export function openTone(): Microphone {
  const sound = new AudioContext()
  const [note, loudness] = [sound.createOscillator(), sound.createGain()]
  const out = sound.createMediaStreamDestination()
  note.connect(loudness).connect(out)
  loudness.gain.value = 0
  note.start()
  const play = () => {
    const from = sound.currentTime
    for (const [index, pitch] of [523, 659].entries()) {
      const begin = from + index * 0.4
      note.frequency.setValueAtTime(pitch, begin)
      loudness.gain.setTargetAtTime(0.08, begin, 0.02)
      // The first note fades from 0.25 s, so it is almost silent when the pitch jumps at 0.4 s.
      loudness.gain.setTargetAtTime(0, begin + 0.25, 0.04)
    }
  }
  play()
  const playing = setInterval(play, 2000)
  const [track] = out.stream.getAudioTracks() as [MediaStreamTrack]
  return {
    track,
    close() {
      clearInterval(playing)
      track.stop()
      void sound.close()
    },
  }
}

/**
 * Computes a humming tone in memory as a mono WAV file with one byte per sample, so the sample
 * rate is also the byte rate.
 */
const RATE = 8000

/** A sample for voice messages: a hum, as a WAV file. */
export function hum(seconds: number): Uint8Array {
  const samples = Math.round(seconds * RATE)
  const file = Buffer.alloc(44 + samples)
  file.write('RIFF', 0)
  // This size leaves out the first 8 bytes of the file: 44 + samples - 8.
  file.writeUInt32LE(36 + samples, 4)
  file.write('WAVEfmt ', 8)
  file.writeUInt32LE(16, 16)
  file.writeUInt16LE(1, 20)
  file.writeUInt16LE(1, 22)
  file.writeUInt32LE(RATE, 24)
  file.writeUInt32LE(RATE, 28)
  file.writeUInt16LE(1, 32)
  file.writeUInt16LE(8, 34)
  file.write('data', 36)
  file.writeUInt32LE(samples, 40)
  for (let at = 0; at < samples; at++) {
    const time = at / RATE
    const pitch = 150 + 30 * Math.sin(time * 5) + 20 * Math.sin(time * 1.7)
    // The volume fades in and out over an eighth of a second. At most 22 * 1.5 = 33 is added to or
    // taken from the silent level 128, so a byte can't overflow.
    const loud = 22 * Math.abs(Math.sin(time * 7)) * Math.min(1, time * 8, (seconds - time) * 8)
    const wave = Math.sin(2 * Math.PI * pitch * time) + 0.5 * Math.sin(4 * Math.PI * pitch * time)
    file[44 + at] = Math.round(128 + loud * wave)
  }
  return file
}

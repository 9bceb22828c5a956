import { desk } from '../desk'
import { wayToSettings } from '../device'

/** An open camera. */
export interface Camera {
  /** The live picture, for a `<video>`. */
  stream: MediaStream
  /** Answers each message with a photo in full resolution, which is larger than the stream's frames. */
  pictures?: MessagePort
  /** Turns the light on or off, and answers whether it is on. */
  light: (on: boolean) => Promise<boolean>
  close: () => void
}

const isPlayed = () => desk.camera !== 'browser' && 'MediaStreamTrackGenerator' in window
const played = { face: () => import('./face'), artificial: () => import('./artificial') }

/** Preloads the code that plays the cameras on a desk. */
export function preloadCamera(): void {
  if (isPlayed()) for (const load of Object.values(played)) load().catch(() => {})
}

/**
 * Opens the back camera, or the front one with `front`, with pictures about as wide as `width`, and with `sound` if
 * the user allows it. Rejects with `{errMsg}` in words for the user.
 */
export async function openCamera({ front = false, width = 4000, sound = false } = {}): Promise<Camera> {
  if (desk.cameraRefused) throw refused()
  if (isPlayed())
    return front ? (await played.face()).openFace() : (await played.artificial()).openArtificial()
  const video = {
    facingMode: front ? 'user' : 'environment',
    width: { ideal: width },
    height: { ideal: width * 0.75 },
  }
  const open = (audio: boolean) => navigator.mediaDevices.getUserMedia({ video, audio })
  try {
    return cameraOf(await (sound ? open(true).catch(() => open(false)) : open(false)))
  } catch (error) {
    const { name } = error as Error
    throw name === 'NotAllowedError' ? refused() : { errMsg: troubles[name] ?? '相机打不开，请稍后重试' }
  }
}

/** Asks the user for permission to use the camera, on behalf of a partner's web page. */
export async function allowCamera(): Promise<boolean> {
  if (desk.cameraRefused) return false
  if (isPlayed()) return true
  try {
    const stream = await navigator.mediaDevices.getUserMedia({ video: true })
    for (const track of stream.getTracks()) track.stop()
    return true
  } catch (error) {
    // Only a refusal counts: a phone without a camera fails in another way.
    return (error as Error)?.name !== 'NotAllowedError'
  }
}

const refused = () => ({ errMsg: `需要相机权限才能拍摄，${wayToSettings()}` })
const troubles: Record<string, string> = {
  NotFoundError: '没有找到摄像头',
  NotReadableError: '相机正被其他应用使用',
}

function cameraOf(stream: MediaStream): Camera {
  const [track] = stream.getVideoTracks() as [MediaStreamTrack]
  const torch = track.getCapabilities?.() as { torch?: boolean } | undefined
  return {
    stream,
    async light(on) {
      if (!torch?.torch) return false
      await track.applyConstraints({ advanced: [{ torch: on } as MediaTrackConstraintSet] })
      return on
    },
    close: () => stream.getTracks().forEach((one) => one.stop()),
  }
}

import { openCamera, type Camera } from '../camera'
import { desk } from '../desk'
import { wayToSettings } from '../device'

/** An open microphone. */
export interface Microphone {
  track: MediaStreamTrack
  close: () => void
}

const troubles: Record<string, string> = {
  NotFoundError: '没有找到麦克风',
  NotReadableError: '麦克风正被其他应用使用',
}

/** Opens the microphone. Rejects with `{errMsg}` in words for the user. */
export async function openMicrophone(): Promise<Microphone> {
  try {
    const stream = await navigator.mediaDevices.getUserMedia({
      audio: { echoCancellation: true, noiseSuppression: true, autoGainControl: true },
    })
    const [track] = stream.getAudioTracks() as [MediaStreamTrack]
    return { track, close: () => track.stop() }
  } catch (error) {
    // A desk without a microphone sends a test tone.
    if (desk.camera !== 'browser') return (await import('./tone')).openTone()
    const { name } = error as Error
    if (name === 'NotAllowedError') throw { errMsg: `需要麦克风权限才能通话，${wayToSettings()}` }
    throw { errMsg: troubles[name] ?? '麦克风打不开，请稍后重试' }
  }
}

/** Opens the camera for a video call, in a smaller size than for photos. */
export const openView = (front: boolean): Promise<Camera> => openCamera({ front, width: 1280 })

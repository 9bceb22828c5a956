import { watch } from 'vue'
import { desk } from '../desk'
import type { Camera } from '.'
import painterCode from './artificial.worker?worker&url'

fetch(painterCode, { priority: 'low' }).catch(() => {})

/** A track that is fed with frames; only Chromium has it, and no type library yet. */
declare const MediaStreamTrackGenerator: new (init: { kind: 'video' }) => MediaStreamTrack & {
  writable: WritableStream<VideoFrame>
}

/**
 * Plays the camera on a desk: a moving test picture of 12 megapixels, painted in a worker. It turns with the phone,
 * and its stream is smaller than its photos, as on a real phone.
 */
export function openArtificial(): Camera {
  const painter = new Worker(painterCode, { type: 'module' })
  const stopLooking = watch(
    () => desk.camera,
    (scene) => painter.postMessage({ scene }),
    { immediate: true },
  )
  const upright = matchMedia('(orientation: portrait)')
  const turn = () => painter.postMessage({ upright: upright.matches })
  upright.addEventListener('change', turn)
  turn()

  const track = new MediaStreamTrackGenerator({ kind: 'video' })
  const { port1: pictures, port2 } = new MessageChannel()
  painter.postMessage({ frames: track.writable, pictures: port2 }, [track.writable, port2])
  return {
    stream: new MediaStream([track]),
    pictures,
    async light(on) {
      painter.postMessage({ light: on })
      return on
    },
    close() {
      stopLooking()
      upright.removeEventListener('change', turn)
      track.stop()
      painter.terminate()
    },
  }
}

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
 * The camera of a desk: a moving picture of twelve megapixels that nobody takes for a real one, painted beside
 * the screen's own thread. It is held like the phone, and its stream is smaller than its pictures, as a phone's is.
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

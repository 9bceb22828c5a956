import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { openCamera, preloadCamera, type Camera } from '.'
import type { Photo, Shot } from './photo.worker'
import darkroomCode from './photo.worker?worker&url'
import type { Watermark } from './watermark'

type Asked = Omit<Shot, 'picture' | 'water'> & { water?: Watermark | Promise<Watermark> }

// Preloads what the first photo needs, since there may be no network by then.
preloadCamera()
fetch(darkroomCode, { priority: 'low' }).catch(() => {})

/** The browser's API to read a track frame by frame. TypeScript's library declares it for workers only. */
const FrameReader = (globalThis as { MediaStreamTrackProcessor?: unknown }).MediaStreamTrackProcessor as
  | (new (init: { track: MediaStreamTrack; maxBufferSize: number }) => {
      readable: ReadableStream<VideoFrame>
    })
  | undefined

const firstAnswer = (worker: Worker) =>
  new Promise((resolve, reject) => {
    worker.onmessage = resolve
    worker.onerror = () => reject({ errMsg: '相机没有加载完整，请连接网络后重试' })
  })

/** Shows a camera in a `<video>` while `active`, and takes photos, which are drawn and encoded in a worker. */
export function useLens(video: Readonly<Ref<HTMLVideoElement | null>>, active: () => boolean) {
  /** Why there is no picture, in words for the user. */
  const trouble = ref('')
  const ready = ref(false)
  const front = ref(false)
  const lit = ref(false)
  let camera: Camera | undefined
  let taking: Promise<unknown> = Promise.resolve()
  let darkroom: Worker | undefined
  let opening = 0

  async function start() {
    stop()
    const mine = ++opening
    trouble.value = ''
    try {
      const opened = await openCamera({ front: front.value })
      if (mine !== opening) return opened.close()
      camera = opened
      darkroom = new Worker(darkroomCode, { type: 'module' })
      const prepared = firstAnswer(darkroom)
      const [track] = opened.stream.getVideoTracks() as [MediaStreamTrack]
      track.addEventListener('ended', () => mine === opening && fail('相机已中断'))
      if (opened.pictures) darkroom.postMessage({ pictures: opened.pictures }, [opened.pictures])
      else if (FrameReader) {
        const { readable } = new FrameReader({ track, maxBufferSize: 1 })
        darkroom.postMessage({ frames: readable }, [readable])
      }
      video.value!.srcObject = opened.stream
      await Promise.all([video.value!.play(), prepared])
      if (mine !== opening) return
      ready.value = true
      const { clientWidth: width, clientHeight: height } = video.value!
      darkroom.postMessage({ view: { width, height }, zoom: 1, rehearsal: true })
    } catch (error) {
      if (mine === opening) fail((error as { errMsg?: string }).errMsg ?? '相机打不开，请稍后重试')
    }
  }

  function fail(why: string) {
    stop()
    trouble.value = why
  }

  /** Closes the camera after a photo that is still being taken. */
  function stop() {
    opening++
    ready.value = lit.value = false
    const [oldCamera, oldRoom] = [camera, darkroom]
    camera = darkroom = undefined
    void taking.then(() => {
      oldCamera?.close()
      oldRoom?.terminate()
    })
  }

  /** Takes a photo of the current picture, cropped as the preview. Its watermark may come later. */
  function take(asked: Asked): Promise<Photo> {
    if (!camera || !darkroom || !ready.value)
      return Promise.reject({ errMsg: trouble.value || '相机还没有准备好' })
    const photo = develop(camera, darkroom, asked)
    taking = photo.catch(() => {})
    return photo
  }

  async function develop(from: Camera, room: Worker, asked: Asked): Promise<Photo> {
    // An iPhone can't read frames from the stream, so the current one is copied from the video.
    const picture = from.pictures || FrameReader ? undefined : await createImageBitmap(video.value!)
    const isLate = asked.water instanceof Promise
    if (isLate && !picture) room.postMessage({ hold: true })
    const shot: Shot = { ...asked, picture, water: isLate ? await asked.water : (asked.water as Watermark) }
    return new Promise((resolve, reject) => {
      room.onmessage = ({ data }: MessageEvent<Photo | string>) => {
        if (typeof data !== 'string') return resolve(data)
        console.warn('A photo could not be made', data)
        reject({ errMsg: '拍照失败，请重试' })
      }
      room.onerror = () => reject({ errMsg: '拍照失败，请重试' })
      room.postMessage(shot, picture ? [picture] : [])
    })
  }

  async function light(on: boolean): Promise<boolean> {
    lit.value = (await camera?.light(on).catch(() => false)) ?? false
    return lit.value
  }

  watch([active, front], () => (active() ? void start() : stop()), { immediate: true, flush: 'post' })
  onScopeDispose(stop)
  return { trouble, ready, front, lit, start, take, light }
}

/*
 * Puts single parts of the app on `window.parts`, so that a bench can time them without the app
 * around them. Two of them are timed here: developing a photo in a worker and burning a text into
 * a picture. Both keep what they set up at the first call, the worker and the marker, and start
 * the clock after that. Storage is opened before the parts are handed out.
 */
import { openCamera } from '@/platform/camera'
import PhotoWorker from '@/platform/camera/photo.worker?worker'
import { files } from '@/platform/files'
import { openMarker, type Marker } from '@/platform/pictures/marks'
import { compressImg } from '@/platform/pictures'
import { openStorage, saved, storage } from '@/platform/storage'
import { sendFilm } from '@/platform/vod'

let darkroom: Worker | undefined

/** Draws and encodes a photo of twelve megapixels; answers how long that took. */
async function develop(marked: boolean): Promise<number> {
  if (!darkroom) {
    const { pictures } = await openCamera()
    darkroom = new PhotoWorker()
    // The worker speaks first. The camera's pictures are then transferred to it, not copied, so
    // this side can no longer use them.
    await new Promise((resolve) => (darkroom!.onmessage = resolve))
    darkroom.postMessage({ pictures }, [pictures!])
  }
  const lines = ['项目名称：云栖里商业广场安防改造一期', '工序名称：梯子与安全绳检查', '执行人：陆远航']
  const water = {
    title: '云栖里安防改造',
    content: [
      ...lines,
      '施工时间：2027-01-01 11:14',
      '服务地址：江苏省苏州市吴中区星湖街云栖里商业广场',
    ].join('\n'),
    waterOpacity: 10,
    placeLabel: '0',
    sliderSize: 100,
    sliderWidth: 100,
    titleBgColor: '#638ACB',
    titleTxtColor: '#FFFFFF',
    contentBgColor: '#FFFFFF',
    contentTxtColor: '#111111',
  }
  const started = performance.now()
  // Listens before it asks and replaces the listener of the call before, so calls must not
  // overlap. A string as the answer means failure.
  const answer = new Promise((resolve) => (darkroom!.onmessage = ({ data }) => resolve(data)))
  darkroom.postMessage({ view: { width: 300, height: 400 }, zoom: 1, water: marked ? water : undefined })
  if (typeof (await answer) === 'string') throw new Error('No photo came')
  return performance.now() - started
}

/** Writes a text into what the desk's camera sees; answers how long that took. */
async function write(): Promise<number> {
  marker ??= openMarker(window.desk!.camera as Blob)
  const started = performance.now()
  await marker.burn({
    scale: 0.09,
    texts: [{ text: '门锁损坏，需更换', color: '#FA3534', left: 130, top: 100 }],
  })
  return performance.now() - started
}
let marker: Marker | undefined

// What the app stands on, without the app.
await openStorage()
// Set last, so whoever waits for `window.parts` also knows that storage is open.
Object.assign(window, { parts: { files, compressImg, saved, storage, develop, write, sendFilm } })

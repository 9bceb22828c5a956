import { files } from '../files'

export interface Measures {
  width: number
  height: number
  /** Of a film, in milliseconds. */
  duration?: number
}

/** Answers the size of a picture or film as it is displayed; undefined where this phone can't decode it. */
export async function measure(path: string, kind: 'image' | 'video'): Promise<Measures | undefined> {
  const address = await files.url(path)
  return new Promise((resolve) => {
    const tooLong = setTimeout(resolve, 8000)
    const done = (found?: Measures) => {
      clearTimeout(tooLong)
      resolve(found?.width ? found : undefined)
    }
    if (kind === 'image') {
      const image = new Image()
      image.onload = () => done({ width: image.naturalWidth, height: image.naturalHeight })
      image.onerror = () => done()
      image.src = address
      return
    }
    const film = document.createElement('video')
    film.preload = 'metadata'
    film.onloadedmetadata = () => {
      const duration = Number.isFinite(film.duration) ? Math.round(film.duration * 1000) : undefined
      done({ width: film.videoWidth, height: film.videoHeight, duration })
    }
    film.onerror = () => done()
    film.src = address
  })
}

import { files } from '../files'
import { sendBytes } from '../http'

/** Temporary credentials for the upload of one film. */
interface Credentials {
  UploadAuth: string
  UploadAddress: string
  VideoId: string
}

export interface FilmUpload {
  /** Asked for credentials at the beginning, and when the last ones have expired. */
  getAuth: () => Promise<Credentials>
  /** A fraction from 0 to 1. */
  onProgress?: (percent: number) => void
  /** The film's poster picture, where the phone could make one. */
  picture?: Blob
  /** The size of a chunk, in bytes. */
  stretch?: number
  /** Answers true when the upload is to be cancelled. */
  stopped?: () => boolean
}

const EXPIRED = [401, 403]

/**
 * Uploads a film to the video cloud in chunks, which are read from the phone's disk one by one. An interrupted upload
 * resumes where it ended, also after a restart of the app. Answers the film's id.
 */
export async function sendFilm(path: string, asked: FilmUpload): Promise<string> {
  const { getAuth, onProgress, picture, stretch = 5_242_880, stopped } = asked
  const film = await files.read(path)
  let auth = await getAuth()

  /** Sends a chunk; answers how many bytes the cloud has. */
  async function send(part: Blob, from: number | 'picture'): Promise<number> {
    for (let tries = 0; ; tries++) {
      const { status, text } = await sendBytes({
        address: auth.UploadAddress,
        body: part,
        headers: {
          Authorization: auth.UploadAuth,
          'Upload-From': String(from),
          'Upload-Size': String(film.size),
        },
      })
      // The page of a hotel's Wi-Fi login may answer in the cloud's place; it isn't a number.
      if (status === 200 && /^\d+$/.test(text)) return Number(text)
      if (!EXPIRED.includes(status) || tries) throw { errMsg: '视频上传失败', status }
      auth = await getAuth()
    }
  }

  let there = await send(new Blob(), 0)
  while (there < film.size) {
    if (stopped?.()) throw { errMsg: '视频上传已停止' }
    onProgress?.(there / film.size)
    // Lets the browser paint between two chunks.
    await new Promise((resolve) => setTimeout(resolve))
    there = await send(film.slice(there, there + stretch), there)
  }
  if (picture) await send(picture, 'picture').catch(() => {})
  onProgress?.(1)
  return auth.VideoId
}

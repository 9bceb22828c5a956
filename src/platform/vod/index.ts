import { files } from '../files'
import { sendBytes } from '../http'

/** What lets one film in; good for a while only. */
export interface Credentials {
  UploadAuth: string
  UploadAddress: string
  VideoId: string
}

export interface FilmUpload {
  /** Asked whenever credentials are wanted: for the first time, or because the last ones have expired. */
  getAuth: () => Promise<Credentials>
  /** A fraction from 0 to 1. */
  onProgress?: (percent: number) => void
  /** A picture of the film, where the phone could make one. */
  picture?: Blob
  /** Bytes that go at once. */
  stretch?: number
  /** Answers true when nobody waits for the film any more. */
  stopped?: () => boolean
}

const EXPIRED = [401, 403]

/**
 * Sends a film to the cloud that keeps films, stretch by stretch from the phone's disk, so that it never lies in
 * memory. What has arrived before, in this life of the app or an earlier one, isn't sent again. Answers the film's id.
 */
export async function sendFilm(path: string, asked: FilmUpload): Promise<string> {
  const { getAuth, onProgress, picture, stretch = 5_242_880, stopped } = asked
  const film = await files.read(path)
  let auth = await getAuth()

  /** Answers how much of the film is there. */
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
      // A stranger's page in the cloud's place, as of a hotel, says no number.
      if (status === 200 && /^\d+$/.test(text)) return Number(text)
      if (!EXPIRED.includes(status) || tries) throw { errMsg: '视频上传失败', status }
      auth = await getAuth()
    }
  }

  let there = await send(new Blob(), 0)
  while (there < film.size) {
    if (stopped?.()) throw { errMsg: '视频上传已停止' }
    onProgress?.(there / film.size)
    // Between two of them the screen can draw.
    await new Promise((resolve) => setTimeout(resolve))
    there = await send(film.slice(there, there + stretch), there)
  }
  if (picture) await send(picture, 'picture').catch(() => {})
  onProgress?.(1)
  return auth.VideoId
}

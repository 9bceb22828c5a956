import { sendFilm } from '@/platform/vod'
import { snapshotOf } from './attachments'
import { createUploadVideoRequest, shortVideoUpload } from './files'
import { CallFailure } from './failure'

type Answer = Record<string, unknown>

/** The value of the first of these fields that isn't empty. */
const first = (data: Answer, ...names: string[]) =>
  names.map((name) => data[name]).find((value) => value !== undefined && value !== null && value !== '')

/** A credential comes as a text, sometimes with line breaks, or as a record. */
const credential = (value: unknown): string =>
  typeof value === 'object' ? JSON.stringify(value ?? '') : String(value ?? '').replace(/\s/g, '')

/** Maps the server's credentials for a film upload to the names that the video cloud uses. */
export function credentialsOf(data: Answer) {
  return {
    UploadAuth: credential(first(data, 'uploadAuth', 'UploadAuth', 'upload_auth')),
    UploadAddress: credential(first(data, 'uploadAddress', 'UploadAddress', 'upload_address')),
    VideoId: String(first(data, 'videoId', 'VideoId', 'video_id') ?? ''),
    VideoUrl: String(first(data, 'payUrl', 'videoUrl', 'playUrl', 'PlayUrl', 'VideoUrl', 'play_url') ?? ''),
  }
}

const base64 = (text: string) => btoa(String.fromCharCode(...new TextEncoder().encode(text)))

export interface FilmOptions {
  title: string
  /** Tells it from all others: who sends a film of the same name again goes on with that one. */
  name: string
  /** A picture of it, where there is one. */
  picture?: Blob
  /** Per cent. */
  onProgress?: (percent: number) => void
  stretch?: number
  stopped?: () => boolean
}

export interface SentFilm {
  videoId: string
  /** Where it plays. */
  videoUrl: string
}

/** Uploads a film from the phone's disk to the video cloud. After a failure, calling it again resumes the upload. */
export async function uploadFilm(path: string, options: FilmOptions): Promise<SentFilm> {
  const { title, name, onProgress, ...rest } = options
  const asked = { fileName: base64(name), title: base64(title), module: 'ogm' }
  let videoUrl = ''
  const videoId = await sendFilm(path, {
    ...rest,
    onProgress: (share) => onProgress?.(Math.floor(share * 100)),
    async getAuth() {
      const { ok, data, message, msg, code } = await createUploadVideoRequest(asked, { quiet: true })
      if (!ok || !data)
        throw new CallFailure(message || msg || `获取上传凭证失败：code=${code}`, undefined, !ok)
      const credentials = credentialsOf(data)
      const { UploadAuth, UploadAddress } = credentials
      if (!UploadAuth || !UploadAddress)
        throw new CallFailure(
          `凭证字段缺失：UploadAuth=${UploadAuth ? '有' : '无'}, UploadAddress=${UploadAddress ? '有' : '无'}`,
        )
      videoUrl = credentials.VideoUrl
      return credentials
    },
  })
  return { videoId, videoUrl }
}

/** Stores the film's cover picture. Its code stands for the film from then on. */
export async function coverFilm(
  { videoId, videoUrl }: SentFilm,
  title: string,
  requestId?: string,
): Promise<string> {
  const { ok, data, message } = await shortVideoUpload(
    { videoId, imgUrl: snapshotOf(videoUrl, 640, 360), attachName: `${title}.png` },
    { quiet: true, requestId },
  )
  if (!ok) throw new CallFailure(message || '获取视频封面失败!', undefined, true)
  return data.attachCode
}

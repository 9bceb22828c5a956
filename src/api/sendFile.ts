/*
 * Sends one local file as a form upload and turns the reply into a `StoredFile`, or throws. The
 * login token goes in through `withFreshToken`, the reply text becomes an object, and HTTP status,
 * `succeeded` and `storedFile` must then all accept it. Failures built here carry a flag saying
 * whether the server refused the file itself.
 */
import { showOnlyText } from '@/platform/feedback'
import { upload as overHttp } from '@/platform/http'
import { CallFailure } from './failure'
import { withFreshToken } from './renewal'
import { succeeded } from './reply'
import { getToken } from './token'
import {
  sendFilesThrough,
  type Form,
  type StoredFile,
  type Upload,
  type UploadDetails,
  type UploadOptions,
} from './upload'

type Body = Record<string, unknown>

function read(text: string): Body {
  try {
    const body: unknown = JSON.parse(text)
    // `null`, numbers and strings become `{}`, so callers can read fields without a check; arrays
    // pass through.
    return typeof body === 'object' && body ? (body as Body) : {}
  } catch {
    return {}
  }
}

/**
 * Skips empty strings and non-strings, and despite the cast gives `undefined` when nothing fits,
 * which the `??` fallbacks rely on.
 */
const words = (...values: unknown[]) => values.find((value) => value && typeof value === 'string') as string

/** Converts the answers of all upload endpoints into the same record of a stored file. */
function storedFile(data: unknown, name: string, details: UploadDetails): StoredFile | undefined {
  // An empty array or `null` ends up as `{}`, which has neither code nor film.
  const entry = ((Array.isArray(data) ? data[0] : data) ?? {}) as Body
  const file = (entry.file ?? entry) as Body
  // Of a film some say only where it plays.
  const film = words(file.FileUrl, file.data)
  const code = words(file.attachCode, file.fileId, file.uid, file.safetyPicture, file.VideoId) ?? ''
  if (!code && !film && !(details.reads && data)) return undefined
  return {
    ...Object.fromEntries((details.more ?? []).map((field) => [field, entry[field]])),
    code,
    name: words(file.fileName, file.attachName, name),
    url: words(file.url, file.downloadUrl, film) ?? details.addressOf?.(code) ?? '',
  }
}

/**
 * Whether the server has refused the file itself, which makes a retry useless. Server errors, an expired login, or
 * the login page of a hotel's Wi-Fi don't count.
 */
const isRefusal = (status: number, { status: said, code }: Body) =>
  status === 200
    ? Number(said) !== 1401 && (said !== undefined || code !== undefined)
    : [400, 403, 413, 415, 422].includes(status)

async function sendFile(upload: Upload, path: string, form: Form, options: UploadOptions) {
  const { address, details, family } = upload
  const name = path.split('/').at(-1)!
  // Returns the error instead of throwing it, so each caller must `throw` the result.
  const fail = (message: string, answer: unknown, refused?: boolean) => {
    if (!options.quiet) showOnlyText(message)
    return new CallFailure(message, answer, refused)
  }

  const sending = withFreshToken({
    token: getToken(),
    send: async (token) => {
      const { status, text } = await overHttp({
        address,
        path,
        field: options.field ?? upload.field,
        form: { ...details.form?.(name), ...form },
        headers: {
          token,
          ...details.headers,
          ...(options.requestId && { 'Request-Id': options.requestId }),
        },
        timeout: options.timeout,
        onProgress: options.onProgress,
      })
      return { status, body: read(text) }
    },
    statusOf: ({ body }) => body.status,
  })
  // Only failures with an `errMsg` are shown and wrapped; others pass on unchanged.
  const { status, body } = await sending.catch((failure: { errMsg?: string }) => {
    throw failure.errMsg === undefined ? failure : fail(failure.errMsg, failure)
  })

  // An HTML page sent with status 200 reads as `{}` and yields no stored file; `isRefusal` is then
  // false, whereas a 413 makes it true.
  const stored = status === 200 && succeeded(body, family) && storedFile(body.data, name, details)
  if (!stored)
    throw fail(words(body.message, body.msg, details.failed, '上传失败'), body, isRefusal(status, body))
  return stored
}

// Runs on import and replaces the default sender, which rejects every upload.
sendFilesThrough(sendFile)

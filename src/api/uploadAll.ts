import { showOnlyText } from '@/platform/feedback'
import type { UploadOptions } from './upload'

export interface Sent<File> {
  path: string
  /** The stored file; undefined when the upload failed. */
  file?: File
  /** Why it failed. */
  error?: string
  /** The server has seen it and said no; else another try may do. */
  refused?: boolean
}

/**
 * Uploads many files, a few at a time, and waits for all answers. The user reads which ones failed; they are in the
 * result with their path, for a retry:
 *
 *     const sent = await uploadAll(photos, (path, options) => imgUpload(path, { type: '6' }, options))
 */
export async function uploadAll<File>(
  paths: string[],
  send: (path: string, options: UploadOptions) => Promise<File>,
  { atOnce = 3, onProgress }: { atOnce?: number; onProgress?: (done: number) => void } = {},
): Promise<Sent<File>[]> {
  const results: Sent<File>[] = paths.map((path) => ({ path }))
  const waiting = [...results]
  let done = 0

  async function work() {
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      try {
        next.file = await send(next.path, { quiet: true })
      } catch (failure) {
        const { errMsg, refused } = failure as { errMsg?: string; refused?: boolean }
        Object.assign(next, { error: errMsg || '上传失败', refused })
      }
      onProgress?.(++done)
    }
  }
  await Promise.all(Array.from({ length: Math.min(atOnce, paths.length) }, work))

  const failed = results.filter(({ error }) => error)
  if (failed.length) showOnlyText(failureOf(failed), 3)
  return results
}

function failureOf(failed: Sent<unknown>[]): string {
  const names = failed.slice(0, 2).map(({ path }) => path.split('/').at(-1))
  const more = failed.length > names.length ? `等${failed.length}个文件` : ''
  const no = failed.find(({ refused }) => refused)
  return `${names.join('、')}${more}${no ? '上传失败' : '还没有上传'}：${(no ?? failed[0]!).error}`
}

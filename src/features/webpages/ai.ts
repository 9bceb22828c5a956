/*
 * Carries out what the assistant's web pages ask of the app. `obey` finds the action of a message
 * in a table and starts its handler, which may copy text, hand on an answer, open a file or
 * article, or upload pictures. The fields of a message are untyped, so most go through `text`
 * first, which turns missing ones into an empty string. Only the picture upload answers through
 * `reply`: first for the batch, then for each picture under its own request id.
 */
import { getDownloadUrlCeph } from '@/api/attachments'
import { WEB_URL } from '@/api/env'
import type { Cards } from '@/api/records/card'
import { uploadPicture } from '@/api/files'
import { forwardCardToIM } from '@/features/im'
import { copyText } from '@/platform/device'
import { files } from '@/platform/files'
import { open } from '@/platform/pages'
import { choosePictures } from '@/platform/pictures'
import { share } from '@/platform/share'
import type { WebMessage } from './declarations'
import { fileDownload, filePreview } from '@/features/media'

/** The messages of the assistant's web pages to the app, and the app's answers. */

const text = (value: unknown): string => (value === undefined || value === null ? '' : String(value))

/**
 * Applied from top to bottom, each on the result of the one before: `&amp;lt;` ends as `&lt;`,
 * because the step for `&lt;` has already passed.
 */
const SIGNS: [string, string][] = [
  ['&nbsp;', ' '],
  ['&lt;', '<'],
  ['&gt;', '>'],
  ['&amp;', '&'],
  ['&quot;', '"'],
  ['&apos;', "'"],
]

/** The start of an answer, without HTML tags. */
export function summaryOf(html: string): string {
  // Tags go before the signs are decoded, so an escaped `&lt;b&gt;` stays in the summary as the
  // visible text `<b>`.
  const plain = html.replace(/<[^>]*>/g, '')
  return SIGNS.reduce((words, [sign, meant]) => words.replaceAll(sign, meant), plain)
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, 50)
}

/** A file is given as a URL, or as a file code. */
const addressOf = (file: unknown) =>
  /^https?:\/\//i.test(text(file)) ? text(file) : getDownloadUrlCeph(text(file))

/** An answer as a chat card, which opens it again. */
const cardOf = ({ content, messageId }: WebMessage): Cards['universalCardMsg'] => ({
  type: '1100',
  title: '晓问咨询',
  content: text(content),
  isDetailBtn: 1,
  pageType: 3,
  eappUrl: '/pages/page/webView/AIWebView',
  appUrl: '/pages/page/webView/AIWebView',
  pageParams: JSON.stringify({ messageId, jumpUrl: 'aiMessageDetail' }),
})

const hand = ({ content, messageId }: WebMessage) =>
  share({
    title: '晓问-智能问答',
    text: summaryOf(text(content)),
    url: `${WEB_URL}/appraisal/#/answerDetail?messageId=${encodeURIComponent(text(messageId))}`,
  })

export type Reply = (answer: { type: string } & Record<string, unknown>) => void

/** Each picture is uploaded separately, so that an error doesn't affect the others. */
async function uploadImages({ sourceType, count, batchId }: WebMessage, reply: Reply): Promise<void> {
  const tell = (event: string, more: object) => reply({ type: 'imageUpload', event, ...more })
  const camera = sourceType === 'camera'
  // The camera gives one picture whatever `count` says. For the album, a count that is missing,
  // zero or not a number becomes 1.
  const paths = await choosePictures({
    source: camera ? 'camera' : 'album',
    count: camera ? 1 : Number(count) || 1,
    failed: () => {},
  })
  // An empty choice ends here with the batch id alone, since no request ids exist yet.
  if (!paths.length) return tell('cancel', { batchId })
  tell('picked', { batchId, count: paths.length })
  await Promise.all(
    paths.map(async (path, index) => {
      // The index keeps the pictures of a batch apart: batch `B` gives `B_0` and `B_1`, and later
      // events carry these ids instead of the batch's.
      const requestId = `${text(batchId)}_${index}`
      const ending = /\.(\w+)$/.exec(path)?.[1]?.toLowerCase() ?? 'jpg'
      try {
        // The copy is inside the `try` as well, so a picture that can't be copied is reported as
        // `fail` and the others go on.
        const named = await files.copy(path, `img_${requestId}.${ending}`, 'shared')
        const { code: attachCode, url: downloadUrl } = await uploadPicture(named, undefined, {
          onProgress: (progress) => tell('progress', { requestId, progress }),
        })
        tell('done', { requestId, attachCode, downloadUrl })
      } catch {
        tell('fail', { requestId })
      }
    }),
  )
}

const ACTIONS: Record<string, (message: WebMessage, reply: Reply) => unknown> = {
  copyText: ({ content }) => copyText(text(content), '复制成功!'),
  IM: (message) => forwardCardToIM('【卡片】晓问咨询', cardOf(message)),
  wechat: hand,
  friendcircle: hand,
  filePreview: ({ fileName, fileUrl }) => filePreview(text(fileName), addressOf(fileUrl)),
  fileDownload: ({ fileName, fileUrl }) => fileDownload(addressOf(fileUrl), text(fileName)),
  uploadImage: uploadImages,
  // For this action `content` holds the number of the article, not a text to show.
  jumpToArticleDetail: ({ content }) =>
    open('pages/page/knowledge/articleDetail', { informationNo: text(content) }),
}

/**
 * Unknown actions are ignored. The own-property check keeps inherited names such as `toString`
 * from being called, and the handler's result isn't awaited.
 */
export function obey(message: WebMessage, reply: Reply): void {
  const { action = '' } = message
  if (Object.hasOwn(ACTIONS, action)) void ACTIONS[action]!(message, reply)
}

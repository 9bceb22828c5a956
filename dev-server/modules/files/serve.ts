import { createReadStream } from 'node:fs'
import { Readable } from 'node:stream'
import { web } from '../../web'
import { sessionOf, sessionsOfPicture } from '../../who'
import { ready } from './made'
import { CODE, fileAt, lasting, mayOpen, pathOfFile, storedFiles, type StoredFile } from './store'

/**
 * Serves files for all forms of their URLs: a path that ends in `/download` with the code in the query, or a path with
 * the code after `/thumbnail/`. Some callers append the file extension to the code.
 */
web.get('*', async (context, next) => {
  const url = new URL(context.req.url)
  const byPath = /\/thumbnail\/+[^/]+$/.test(url.pathname)
  const small = byPath || url.searchParams.has('thumbnail')
  if (!small && !/\/download\/?$/i.test(url.pathname)) return next()
  const named = byPath
    ? url.pathname
    : (url.searchParams.get('attachCode') ?? url.searchParams.get('fileId') ?? '')
  const file = CODE.test(named) ? fileAt(named) : undefined
  if (!file) return context.text('文件不存在', 404)

  const guarded = file.guarded || url.pathname.includes('/cephFile/')
  const { headers } = context.req.raw
  if (guarded) {
    const session = sessionOf(headers.get('token'))
    const readers = session ? [session] : sessionsOfPicture(headers.get('cookie'))
    if (!readers.length) return context.text('请先登录', 401)
    if (!readers.some(({ userId }) => mayOpen(file, userId))) return context.text('无权查看该文件', 403)
  }

  const common: Record<string, string> = {
    'x-content-type-options': 'nosniff',
    // The browser must ask again each time for a protected file, so that it can't be opened after a logout.
    'cache-control':
      guarded && !lasting.has(file.keeper ?? '')
        ? 'private, no-cache'
        : 'private, max-age=31536000, immutable',
    etag: `"${file.attachCode}${url.search}"`,
    // The cached file is only valid for the same login.
    ...(guarded && { vary: 'token, cookie' }),
  }
  if (headers.get('if-none-match') === common.etag)
    return new Response(null, { status: 304, headers: common })

  await ready(file)
  const moment = momentOf(url.searchParams)
  if (moment !== undefined && file.type.startsWith('video/')) {
    const made = file.picture && storedFiles.get(file.picture)
    if (made) await ready(made)
    return picture(await (await pictures()).frame(file, moment), 'image/png', common)
  }
  if (small) {
    const { sizeOf, thumbnail } = await pictures()
    const made = await thumbnail(file, sizeOf(url.searchParams))
    return picture(made.bytes, made.type, common)
  }
  return whole(file, headers.get('range'), common)
})

/** Loaded with its library when the first picture is requested, so that the server starts quickly. */
const pictures = () => import('./pictures')

/** The second in the URL of a video's snapshot. */
function momentOf(query: URLSearchParams): number | undefined {
  const process = query.get('x-oss-process')
  if (process?.startsWith('video/snapshot'))
    return Math.round(Number(/t_(\d+)/.exec(process)?.[1] ?? 0) / 1000)
  return query.has('vframe') ? Number(query.get('offset') ?? query.get('vframe')) || 0 : undefined
}

const picture = (bytes: Uint8Array, type: string, headers: Record<string, string>) =>
  new Response(bytes as BodyInit, { headers: { ...headers, 'content-type': type } })

function whole(file: StoredFile, range: string | null, common: Record<string, string>): Response {
  const { size, type, name, attachCode } = file
  const headers: Record<string, string> = {
    ...common,
    'content-type': type.startsWith('text/') ? `${type.split(';')[0]}; charset=utf-8` : type,
    'accept-ranges': 'bytes',
    'content-disposition': `${mayRun(type) ? 'attachment' : 'inline'}; filename*=UTF-8''${encodeURIComponent(name)}`,
  }
  if (mayRun(type))
    headers['content-security-policy'] = "sandbox; default-src 'none'; style-src 'unsafe-inline'"
  const part = range && /^bytes=(\d*)-(\d*)$/.exec(range)
  let [from, to, status] = [0, size - 1, 200]
  if (part && (part[1] || part[2])) {
    from = part[1] ? Number(part[1]) : Math.max(size - Number(part[2]), 0)
    to = part[1] && part[2] ? Math.min(Number(part[2]), size - 1) : size - 1
    if (from > to) return new Response(null, { status: 416, headers: { 'content-range': `bytes */${size}` } })
    status = 206
    headers['content-range'] = `bytes ${from}-${to}/${size}`
  }
  headers['content-length'] = String(to - from + 1)
  const body = size
    ? Readable.toWeb(createReadStream(pathOfFile(attachCode), { start: from, end: to }))
    : null
  return new Response(body as BodyInit | null, { status, headers })
}

/** Types whose scripts a browser would run with the rights of this host. */
const mayRun = (type: string) => /html|xml|javascript/.test(type)

import {
  getCommonWmTemplateList,
  getLastWmTemplate,
  getMyWmTemplateList,
  getTeamWmTemplateList,
} from '@/api/camera'
import type { WmTemplate } from '@/api/records/camera'
import { CAMERA_PRIVACY, fetchPrivacy } from '@/features/consent'
import { preload } from '@/platform/pages'
import { fetchImage } from '@/platform/pictures/cache'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { cached, orCached } from '@/session/cache'

/** Changes of the user's templates that the server doesn't have yet. */
const unsent = () => storage.get('waterUnsent')?.find(({ owner }) => owner === session.user.id)

/**
 * The watermark that the user applied last. The server's answer is used, except if it is slow, or if changes or photos
 * with a newer watermark haven't been uploaded yet. Then the phone's own record counts.
 */
export async function lastTemplate(waits: () => boolean): Promise<WmTemplate | undefined> {
  const isAhead = () => !!unsent() || waits()
  const ask = async () => {
    const { ok, data } = await getLastWmTemplate({}, { quiet: true })
    if (ok && data && !isAhead()) storage.set('lastWaterMark', JSON.stringify(data))
  }
  if (!isAhead()) await soon(ask(), storage.get('lastWaterMark') ? 400 : 3000)
  try {
    return JSON.parse(storage.get('lastWaterMark') || 'null') ?? unsent()?.saves.at(-1)
  } catch {
    return
  }
}

/**
 * Waits for the answer only a short time, since the user stands in front of the camera. A later answer is stored for
 * the next time.
 */
const soon = (answer: Promise<void>, patience: number): Promise<void> =>
  Promise.race([answer.catch(() => {}), new Promise<void>((resolve) => setTimeout(resolve, patience))])

/** The user's own templates, the public ones, and those of his team. */
const lists = [getMyWmTemplateList, getCommonWmTemplateList, getTeamWmTemplateList]
/** The number of templates of each list that are cached for use without a network. */
const CACHED = 30

/** Searches one list of templates by name. `show` first gets the cached ones. */
export async function templatesOf(
  list: number,
  templateName: string,
  show: (last: WmTemplate[]) => boolean,
  options?: { quiet: boolean },
) {
  let all: WmTemplate[] = []
  const ask = async () => {
    const reply = await lists[list]!({ pageSize: 300, current: 1, templateName }, options)
    all = reply.data?.list ?? []
    return { ...reply, data: all.slice(0, CACHED) }
  }
  const seen = `wmTemplates ${list}`
  const last = templateName ? undefined : cached<WmTemplate[]>(seen)
  if (last) show(last)
  const reply = await (templateName ? ask() : orCached(seen, ask, show))
  return { ...reply, data: all }
}

let prepared = ''
/** Prefetches what the watermark camera needs, so that it opens without a network. */
export async function prepareCamera(user: string, waits: () => boolean): Promise<void> {
  await Promise.all([
    preload(['pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera']),
    lastTemplate(waits),
  ])
  // Templates seldom change, so they are loaded once per start of the app.
  if (prepared === user) return
  if (!storage.get('GCXJprivacy')) await fetchPrivacy(CAMERA_PRIVACY)
  const logos = new Set<string>()
  for (const list of lists.keys()) {
    const { data } = await templatesOf(list, '', () => false, { quiet: true })
    for (const { titleLogo } of data.slice(0, CACHED)) if (titleLogo) logos.add(titleLogo.trim())
  }
  for (const logo of logos) await fetchImage(logo)
  prepared = user
}

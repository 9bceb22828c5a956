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
import { lastSeen, orLastSeen } from '@/session/lastSeen'

/** What the server hasn't heard yet of his templates. */
const unsent = () => {
  const known = storage.get('waterUnsent')
  return known?.owner === session.user.id ? known : undefined
}

/**
 * The watermark that the user applied last, as the server knows it, or this phone where it doesn't say so soon, or
 * where photos with it still wait for the server, which then counts them behind.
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

/** Nobody stands before a camera that waits for the network: what comes later counts the next time. */
const soon = (answer: Promise<void>, patience: number): Promise<void> =>
  Promise.race([answer.catch(() => {}), new Promise<void>((resolve) => setTimeout(resolve, patience))])

/** The user's own templates, those for everybody, his team's. */
const lists = [getMyWmTemplateList, getCommonWmTemplateList, getTeamWmTemplateList]
/** The phone keeps so many of each for when there is no network. */
const keeps = 30

/** The templates of one list whose names hold a word; `show` is given those of the last time, to begin with. */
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
    return { ...reply, data: all.slice(0, keeps) }
  }
  const seen = `wmTemplates ${list}`
  const last = templateName ? undefined : lastSeen<WmTemplate[]>(seen)
  if (last) show(last)
  const reply = await (templateName ? ask() : orLastSeen(seen, ask, show))
  return { ...reply, data: all }
}

let prepared = ''
/** Fetches what the engineering camera needs, so that it opens where there is no network. */
export async function prepareCamera(user: string, waits: () => boolean): Promise<void> {
  await Promise.all([
    preload(['pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera']),
    lastTemplate(waits),
  ])
  // Templates change seldom: once for each start of the app.
  if (prepared === user) return
  if (!storage.get('GCXJprivacy')) await fetchPrivacy(CAMERA_PRIVACY)
  const logos = new Set<string>()
  for (const list of lists.keys()) {
    const { data } = await templatesOf(list, '', () => false, { quiet: true })
    for (const { titleLogo } of data.slice(0, keeps)) if (titleLogo) logos.add(titleLogo.trim())
  }
  for (const logo of logos) await fetchImage(logo)
  prepared = user
}

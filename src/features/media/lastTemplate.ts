import { getLastWmTemplate } from '@/api/camera'
import type { WmTemplate } from '@/api/records/camera'
import { photosOf } from '@/features/photos'
import { preload } from '@/platform/pages'
import { storage } from '@/platform/storage'

/** The phone knows better than the server as long as that hasn't heard of everything. */
const isAhead = () => !!storage.get('waterUnsent') || photosOf('').some(({ kind }) => kind === 'watermark')

/** The watermark that the user applied last, as the server knows it, or this phone where it doesn't say so soon. */
export async function lastTemplate(): Promise<WmTemplate | undefined> {
  if (!isAhead()) {
    const reply = await soon(getLastWmTemplate({}, { quiet: true }))
    if (reply?.ok && reply.data && !isAhead()) storage.set('lastWaterMark', JSON.stringify(reply.data))
  }
  try {
    return JSON.parse(storage.get('lastWaterMark') || 'null') ?? undefined
  } catch {
    return
  }
}

/** Nobody stands before a camera that waits for the network. */
const soon = <T>(answer: Promise<T>): Promise<T | undefined> =>
  Promise.race([
    answer.catch(() => undefined),
    new Promise<undefined>((resolve) => setTimeout(() => resolve(undefined), 3000)),
  ])

/** Fetches what the engineering camera needs, so that it opens where there is no network. */
export async function prepareCamera(): Promise<void> {
  await Promise.all([preload(['pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera']), lastTemplate()])
}

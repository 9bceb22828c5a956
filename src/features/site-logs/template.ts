import { getTemplateByType } from '@/api/attendance'
import { keepCached, cached } from '@/session/cache'

interface Asked {
  orderCode: string
  projectNo: string
  taskType: string
  /** Whether it is a chain's store. */
  park?: boolean
}

const seenAs = (orderCode: string) => `logForm ${orderCode}`

/** The cached form of an order's daily log. */
export const knownForm = (orderCode: string): string | undefined => cached(seenAs(orderCode))

/** Loads the form and caches it, since a log may be written without a signal. */
export async function fetchLogForm({ orderCode, projectNo, taskType, park }: Asked) {
  const reply = await getTemplateByType({ projectNo, taskType, chainParkFlag: park ? 1 : 0 }, { quiet: true })
  if (reply.ok && reply.data?.templateInfo) keepCached(seenAs(orderCode), reply.data.templateInfo)
  return reply
}

import { getTemplateByType } from '@/api/attendance'
import { keepSeen, lastSeen } from '@/session/lastSeen'

interface Asked {
  orderCode: string
  projectNo: string
  taskType: string
  /** A chain's store. */
  park?: boolean
}

const seenAs = (orderCode: string) => `logForm ${orderCode}`

/** What is asked in the log of an order's day, as the phone last heard it. */
export const knownForm = (orderCode: string): string | undefined => lastSeen(seenAs(orderCode))

/** The same from the server. The phone keeps it: a day's log is begun where no signal is, too. */
export async function fetchLogForm({ orderCode, projectNo, taskType, park }: Asked) {
  const reply = await getTemplateByType({ projectNo, taskType, chainParkFlag: park ? 1 : 0 }, { quiet: true })
  if (reply.ok && reply.data?.templateInfo) keepSeen(seenAs(orderCode), reply.data.templateInfo)
  return reply
}

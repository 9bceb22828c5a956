import { addPoints as send } from '@/api/community'
import type { PointsRequest } from '@/api/records/community'
import { showOnlyText } from '@/platform/feedback'

/** Awards or withdraws points. If that fails, it answers false, and the user isn't told. */
export async function addPoints(request: PointsRequest): Promise<unknown> {
  try {
    const { ok, data } = await send(request, { quiet: true })
    return ok && data
  } catch (error) {
    console.warn('报错了', error)
    return false
  }
}

/**
 * The same, and tells the user that he has earned points. `later`: a delay in seconds, if he is still reading another
 * message.
 */
export async function earn(request: PointsRequest, later = 0): Promise<void> {
  if ((await addPoints(request)) === true && request.isAdd === '1')
    setTimeout(() => showOnlyText('加分成功'), later * 1000)
}

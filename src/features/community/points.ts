import { addPoints as send } from '@/api/ecologicalCommunity'
import type { PointsRequest } from '@/api/records/community'

/** Awards or withdraws points. Never fails: false where the server gave none. */
export async function addPoints(request: PointsRequest): Promise<unknown> {
  try {
    const { ok, data } = await send(request)
    return ok && data
  } catch (error) {
    console.log('报错了', error)
    return false
  }
}

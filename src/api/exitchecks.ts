import { endpoint } from './endpoint'
import { EVENT_URL, PHONE_URL } from './env'
import type { ExitInspection, ExitInspector, LeaveVideo, QualityResult } from './records/attendance'
import type { CallLog, OfOrder } from './records/order'

/** Last call record of the exit quality check */
export const searchphoneCallLog = endpoint<{ telTime?: string } | null, OfOrder>(
  'GET',
  PHONE_URL + '/phone-app/search/phoneCallLog',
  'status',
)
/** Start the exit quality inspection (answer `triggerLeave`) */
export const exitQualityInspection = endpoint<ExitInspection, OfOrder & { triggerType?: number }>(
  'POST',
  PHONE_URL + '/phone-app/start/exitQualityInspection',
  'status',
)
/** State and handler of the exit quality inspection */
export const qualityResult = endpoint<QualityResult, OfOrder>(
  'GET',
  PHONE_URL + '/phone-app/search/qualityResult',
  'status',
)
/** Record a call placed from an order; `feedbackFlag`: ask for another inspector */
export const phoneCallLog = endpoint<ExitInspector | null, CallLog>(
  'POST',
  PHONE_URL + '/phone-app/save/phoneCallLog',
  'status',
)
/** Whether an exit video call is needed (`data` with `success` true), with the callee (`userId`, `userName`, `token`, `phone`) */
export const leaveVideoCheck = endpoint<LeaveVideo, { taskNo: string; projectNo: string }>(
  'POST',
  EVENT_URL + '/mobile-quzel/leave/video/check',
  'code',
)

import { endpoint } from './endpoint'
import { MOBILE_URL, SERVER_URL } from './env'
import type {
  AcceptanceBill,
  AcceptanceData,
  AcceptanceExplanation,
  AcceptanceVersions,
  NewAcceptance,
  NewBill,
} from './records/acceptance'
import type { OfOrder } from './records/order'

/** Template and file versions of an order's acceptance feedback */
export const getFeedBackVersion = endpoint<AcceptanceVersions, OfOrder>(
  'GET',
  MOBILE_URL + '/workorderfeedback/getFeedBackVersion',
  'status',
)
/** Acceptance feedback of a work order */
export const getUploadInfo = endpoint<AcceptanceData, OfOrder & { workOrderCode?: string }>(
  'GET',
  MOBILE_URL + '/workorderfeedback/detail',
  'status',
)
/** Sheet content and signatures before signing */
export const getSubmitBefore = endpoint<AcceptanceBill, OfOrder>(
  'GET',
  MOBILE_URL + '/workorderfeedback/submitBefore',
  'status',
)
/** Sign the electronic acceptance sheet (answer: the sheet's file) */
export const updatePdf = endpoint<string, NewBill>(
  'POST',
  MOBILE_URL + '/workorderfeedback/updatePdf',
  'status',
)
/** Submit the electronic acceptance sheet */
export const submitOrderAccept = endpoint<unknown, NewBill>(
  'POST',
  MOBILE_URL + '/workorderfeedback/submitOrderAccept',
  'status',
)
/** Save the acceptance feedback in one batch */
export const uploadInfo = endpoint<unknown, NewAcceptance>(
  'POST',
  MOBILE_URL + '/workorderfeedback/batchUpdate',
  'status',
)
/** Clear the acceptance signatures */
export const clearAcceptSign = endpoint<unknown, OfOrder>(
  'GET',
  SERVER_URL + '/mobile-phone-app/mobile/workorderfeedback/clearAcceptSign',
  'success',
)
/** Acceptance explanations by task type (`taskType`, `explainInfo`) */
export const acceptExplainInfo = endpoint<AcceptanceExplanation[], { taskNo: string; taskType: string }>(
  'GET',
  MOBILE_URL + '/acceptExplain/info',
  'status',
)

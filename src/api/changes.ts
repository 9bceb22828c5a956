import { endpoint } from './endpoint'
import { MOBILE_URL } from './env'
import type {
  AmountChange,
  ChangeCheck,
  ChangeQuery,
  ChangeStep,
  ListedChange,
  NewAmountChange,
} from './records/change'
import type { Rows } from './records/page'
import type { NewProjectProblem, OfOrder, ProjectProblem } from './records/order'

/** Problem feedback of an order */
export const getFeedbackList = endpoint<ProjectProblem[] | null, OfOrder>(
  'GET',
  MOBILE_URL + '/order/feedback-bycode',
  'status',
)
/** Add a problem feedback */
export const projectOrderFeedback = endpoint<unknown, NewProjectProblem>(
  'POST',
  MOBILE_URL + '/order/add-feedback',
  'status',
)
/** Project-change list */
export const procjectChangeQuery = endpoint<Rows<ListedChange>, ChangeQuery>(
  'POST',
  MOBILE_URL + '/order/project-change/query',
  'status',
)
/** The provider's files for a project change */
export const procjectChangeUpload = endpoint<
  unknown,
  { changeNo: string; facilitatorName: string; fileIdList: string[] }
>('POST', MOBILE_URL + '/order/project-change/supplier-back-file', 'status')
/** Answer a project change */
export const procjectChangeCheck = endpoint<unknown, ChangeCheck>(
  'POST',
  MOBILE_URL + '/order/project-change/check',
  'status',
)
/** Apply for a project change */
export const procjectChangeApply = endpoint<unknown, NewAmountChange>(
  'POST',
  MOBILE_URL + '/order/project-change/apply',
  'status',
)
/** Whether a change of the order is under audit */
export const onAudit = endpoint('GET', MOBILE_URL + '/order/project-change/on-audit', 'status')
/** Counts of project changes (`reading`, `pending`) */
export const procjectChangeNum = endpoint<{ reading: number; pending: number }, object>(
  'GET',
  MOBILE_URL + '/order/project-change/num',
  'status',
)
/** Project-change detail */
export const procjectChangeDetail = endpoint<AmountChange, { changeNo: string }>(
  'GET',
  MOBILE_URL + '/order/project-change/detail',
  'status',
)
/** Project-change history */
export const procjectChangeLog = endpoint<ChangeStep[], { changeNo: string }>(
  'GET',
  MOBILE_URL + '/order/project-change/log',
  'status',
)
/** The provider confirms a project change (its `data` is a JSON text) */
export const supplierConfirm = endpoint<
  string,
  { changeNo: string; supplierApproval: string; reason: string }
>('POST', MOBILE_URL + '/order/project-change/supplier-confirm', 'status')

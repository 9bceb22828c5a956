import { endpoint } from './endpoint'
import { MOBILE_URL } from './env'
import type {
  AppraisalCounts,
  AppraisalQuery,
  AppraisalRow,
  EngineerScores,
  ProviderScores,
  RatedEngineer,
} from './records/appraisal'

/** The provider's appraisal scores by dimension (bar chart) */
export const supplierBarData = endpoint<ProviderScores, object>(
  'POST',
  MOBILE_URL + '/satisfaction/supplierAppraiseAll',
  'status',
)
/** An engineer's appraisal radar; his own where nobody is named */
export const engineerRadorData = endpoint<EngineerScores, { engineerId?: string }>(
  'POST',
  MOBILE_URL + '/satisfaction/engineerAppraiseRadar',
  'status',
)
/** The provider's appraisal counts (good rate, good, middle, bad) */
export const supplierAppraiseCount = endpoint<
  AppraisalCounts,
  Pick<AppraisalQuery, 'appraiseInfoType' | 'contentType'>
>('POST', MOBILE_URL + '/satisfaction/supplierAppraiseCount', 'status')
/** Appraisals of the provider, by page */
export const supplierAppraisePage = endpoint<{ list: AppraisalRow[]; total: number }, AppraisalQuery>(
  'POST',
  MOBILE_URL + '/satisfaction/supplierAppraisePage',
  'status',
)
/** An engineer's appraisal counts */
export const engineerAppraiseCount = endpoint<
  AppraisalCounts,
  Pick<AppraisalQuery, 'appraiseInfoType' | 'contentType' | 'engineerId'>
>('POST', MOBILE_URL + '/satisfaction/engineerAppraiseCount', 'status')
/** Appraisals of an engineer, by page */
export const engineerAppraisePage = endpoint<{ list: AppraisalRow[]; total: number }, AppraisalQuery>(
  'POST',
  MOBILE_URL + '/satisfaction/engineerAppraisePage',
  'status',
)
/** Appraisal statistics per engineer, by page */
export const asEngineerList = endpoint<
  { list: RatedEngineer[]; total: number },
  { pageNo: number; pageSize: number; total?: number }
>('POST', MOBILE_URL + '/satisfaction/engineerAppraiseStatPage', 'status')

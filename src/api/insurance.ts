import { endpoint } from './endpoint'
import { MOBILE_URL } from './env'
import type { InsuredPerson } from './records/attendance'
import type {
  InsurancePurchase,
  InsuredDay,
  PolicyQuery,
  PolicyRecord,
  ServiceDemand,
} from './records/insurance'

/** Insured persons to choose from */
export const policySelect = endpoint<InsuredPerson[], { workOrderCode: string; keyword: string }>(
  'GET',
  MOBILE_URL + '/supplier-temp/policy-select',
  'status',
)
/** Page of staff insurance policies */
export const insurancePage = endpoint<{ list: PolicyRecord[]; total: number }, PolicyQuery>(
  'POST',
  MOBILE_URL + '/policy/page-detail',
  'status',
)
/** Buy a policy */
export const insuranceCreate = endpoint<unknown, InsurancePurchase>(
  'POST',
  MOBILE_URL + '/policy/create',
  'status',
)
/** Record that a policy's file was downloaded */
export const insuranceRecordSave = endpoint<unknown, { policyId: string; attachCode: string }>(
  'POST',
  MOBILE_URL + '/policy/record/save',
  'status',
)
/** Page of the sign-in records of a policy */
export const getSignIn = endpoint<
  { list: InsuredDay[]; total: number },
  { current: number; pageSize: number; policyId: string }
>('POST', MOBILE_URL + '/policy/getSignIn', 'status')
/** Engineers to choose in the policy filter */
export const getPolicyEngineer = endpoint<
  { engineerId: string | number; name: string }[],
  { roleCode: string; engineerNameSearch: string }
>('POST', MOBILE_URL + '/policy/getPolicyEngineer', 'status')
/** Work address and content of a demand number */
export const getDemandAddress = endpoint<ServiceDemand, { demandNo: string }>(
  'GET',
  MOBILE_URL + '/policy/getDemandBaseInfo',
  'status',
)
/** Persons that can be insured */
export const buyPolicySelect = endpoint<InsuredPerson[], { keyword: string }>(
  'GET',
  MOBILE_URL + '/supplier-temp/buyPolicySelect',
  'status',
)

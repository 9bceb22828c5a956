import type { PolicyQuery } from '@/api/records/insurance'

/** The filter for the list of policies. */
export interface PolicyFilter {
  /** The first and last day, as "yyyy-MM-dd"; "" if none are chosen. */
  days: [first: string, last: string]
  state: PolicyQuery['policyState']
  /** The names of the chosen people by their ids. */
  people: Map<string, string>
}

export const noFilter = (): PolicyFilter => ({ days: ['', ''], state: '', people: new Map() })

export const STATES: { value: PolicyFilter['state']; label: string }[] = [
  { value: '', label: '全部' },
  { value: '0', label: '保障中' },
  { value: '1', label: '已到期' },
  { value: '2', label: '未开始' },
]

/** "3/29~4/4" */
export const sayDays = (days: PolicyFilter['days']): string =>
  days[0] &&
  days
    .map((day) =>
      day
        .split('-')
        .slice(1)
        .map((part) => Number(part))
        .join('/'),
    )
    .join('~')

export const askedOf = ({
  days: [first, last],
  state,
  people,
}: PolicyFilter): Pick<PolicyQuery, 'policyState' | 'engineerIds' | 'startDate' | 'endDate'> => ({
  policyState: state,
  ...(people.size && { engineerIds: [...people.keys()] }),
  ...(first && { startDate: `${first} 00:00:00`, endDate: `${last} 23:59:59` }),
})

import type { MeetingRow } from '@/api/records/call'
import { getMeetingList } from '@/api/im'
import { session } from '@/session'
import { usePagedList } from '@/ui/pagedList'

/** The finished meetings of the user. */
export const useHistory = () =>
  usePagedList<MeetingRow>(
    (pageNum, pageSize) =>
      getMeetingList({ meetQueryType: '2', userAccount: session.user.userAccount, pageNum, pageSize }),
    { size: 20, now: false },
  )

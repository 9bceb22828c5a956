import type { MeetingRow } from '@/api/records/call'
import { getMeetingList } from '@/api/im'
import { session } from '@/session'
import { usePages } from '@/ui/pages'

/** The finished meetings of the user. */
export const useHistory = () =>
  usePages<MeetingRow>(
    (pageNum, pageSize) =>
      getMeetingList({ meetQueryType: '2', userAccount: session.user.userAccount, pageNum, pageSize }),
    { size: 20, now: false },
  )

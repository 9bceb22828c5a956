/*
 * Loads the groups for the account and keyword that are current when the request starts, not when
 * the composable is set up.
 */
import type { Ref } from 'vue'
import { groupListByAccountId } from '@/api/im'
import type { Subset } from '@/api/records/contact'
import { imInfo } from '@/features/im'
import { useLoad } from '@/lib/load'

/** The groups of the user's contacts, filtered by a keyword. */
export const useSubsets = (keyword: Readonly<Ref<string>>) =>
  useLoad<Subset[]>(
    async () => {
      const asked = { keyword: keyword.value.trim(), accountId: imInfo.account }
      const answer = await groupListByAccountId(asked)
      // A missing list counts as empty.
      return { ...answer, data: answer.data ?? [] }
    },
    { now: false },
  )

/*
 * Sends a search in the name of the current user and fills the gaps in the answer, so callers can
 * read all four lists without checks. The other fields of the answer pass through unchanged.
 */
import { querySearchLocate } from '@/api/im'
import type { Located, LocateRequest } from '@/api/records/contact'
import { editionSourceType, imInfo } from '@/features/im'
import { session } from '@/session'

/**
 * Its arrays end up in results that had no data, so they mustn't be changed in place.
 */
export const nothing: Located = { staffs: [], teams: [], messages: [], consults: [] }

/** Searches people, teams, duty desks and messages. Parts that are missing in the answer are empty. */
export async function locate(asked: Pick<LocateRequest, 'queryType' | 'keyword' | 'projectNo'>) {
  const { account } = imInfo
  const { userAccount } = session.user
  const who = { accountId: account, loginAccount: account, userAccount, sourceType: editionSourceType() }
  const answer = await querySearchLocate({ ...who, ...asked })
  const { staffs, teams, messages, consults } = answer.data ?? nothing
  const data: Located = {
    staffs: staffs ?? [],
    teams: teams ?? [],
    messages: messages ?? [],
    consults: consults ?? [],
  }
  return { ...answer, data }
}

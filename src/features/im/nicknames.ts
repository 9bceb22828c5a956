import { nim } from '@/api/nim'

/** A cache of the members' nicknames: team → account → name. It is cleared at the logout. */
const known = new Map<string, Map<string, string>>()

/** "" if he has no nickname, or the request fails. */
export async function getTeamMemberNick(teamId: string | number, accountId: string): Promise<string> {
  const team = String(teamId || '')
  if (!team || !accountId) return ''
  const found = known.get(team)?.get(accountId)
  if (found !== undefined) return found
  try {
    const members = await nim.getTeamMemberListByIds({ teamId: team, accountIds: [accountId] })
    const nick = members.find((one) => one.accountId === accountId)?.teamNick ?? ''
    const names = known.get(team) ?? new Map<string, string>()
    known.set(team, names.set(accountId, nick))
    return nick
  } catch {
    return ''
  }
}

export const clearTeamNickCacheByTeamId = (teamId: string | number): void => void known.delete(String(teamId))
export const clearDutyTeamNickCache = (): void => known.clear()

import { nim } from '@/api/nim'

/** How members are called in a team, as long as the user is logged in: team → account → name. */
const known = new Map<string, Map<string, string>>()

/** Empty when he has none, or it can't be told. */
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

import { getEngineerTeamPage } from '@/api/workorders'

/** Loads the first members of a work order's team, with their phone numbers. */
export const loadTeam = (codes: { orderCode: string; workOrderCode: string }, pageSize = 5) =>
  getEngineerTeamPage({ pageNum: 1, pageSize, ...codes }, { quiet: true })

/** The cache key of the team. */
export const teamSeen = (workOrderCode: string): string => `workTeam ${workOrderCode}`

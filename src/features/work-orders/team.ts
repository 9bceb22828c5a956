import { getEngineerTeamPage } from '@/api/workorders'

/** Who works on a work order, with their telephone numbers: the first of them. */
export const askTeam = (codes: { orderCode: string; workOrderCode: string }, pageSize = 5) =>
  getEngineerTeamPage({ pageNum: 1, pageSize, ...codes }, { quiet: true })

/** Under which the phone keeps them. */
export const teamSeen = (workOrderCode: string): string => `workTeam ${workOrderCode}`

import { lastMonths } from '@/lib/day'

/** The period that the lists show until the user chooses another one. */
export const usualPeriod = () => lastMonths(3)

export const isUsualPeriod = (days: [string, string]): boolean => String(days) === String(usualPeriod())

import type { AppMessage, CostChange } from '@/api/records/notice'

export const isUnread = ({ readFlag }: Pick<AppMessage, 'readFlag'>): boolean => String(readFlag) === '0'

const PICTURES = ['jpg', 'jpeg', 'png', 'gif']

/** Pictures are shown; all else is a file to open, also a picture whose ending is written in capitals. */
export function partFiles({ pmCostFile }: CostChange) {
  const files = pmCostFile ?? []
  const isPicture = ({ suffixName = '' }) => PICTURES.includes(suffixName)
  return { pictures: files.filter(isPicture), documents: files.filter((file) => !isPicture(file)) }
}

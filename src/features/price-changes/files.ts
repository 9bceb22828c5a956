import type { CostChange } from '@/api/records/notice'

const PICTURES = ['jpg', 'jpeg', 'png', 'gif']

/**
 * Splits the files into pictures to show and documents to open. A picture with an extension in capitals counts as a
 * document.
 */
export function partFiles({ pmCostFile }: CostChange) {
  const files = pmCostFile ?? []
  const isPicture = ({ suffixName = '' }) => PICTURES.includes(suffixName)
  return { pictures: files.filter(isPicture), documents: files.filter((file) => !isPicture(file)) }
}

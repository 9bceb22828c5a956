/** The format in which older pages describe their watermark. */
export interface OldMark {
  templateType?: number
  openType?: number
  openAnimal?: number
  /** In per cent. */
  pellucidity?: number
  place?: number | string
  placeLabel?: string
  titleWords?: string
  titleWordsSize?: number
  titleWordsColour?: string
  titleBg?: string
  titleLogo?: string
  contentWordsSize?: number
  contentWordsColour?: string
  contentBg?: string
  contentList?: { dataKey: string; dataValue: string; dataType: number }[]
  isCommon?: number
  /** City and district. */
  address?: string
}

/** The corners of a picture, by their numbers. */
export const corners = [
  { label: '左下', value: '0' },
  { label: '左上', value: '1' },
  { label: '右下', value: '2' },
  { label: '右上', value: '3' },
]
export const cornerOf = (place: unknown): string =>
  corners.find(({ value }) => value === String(place ?? ''))?.label ?? '左下'

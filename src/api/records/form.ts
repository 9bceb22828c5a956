/**
 * A form that the server defines, for daily logs, points and project tasks. It is stored as the JSON of a list of
 * items; the answers are fields of the items.
 */

/** The kinds of questions. */
export const FORM = {
  text: '01',
  pictures: '02',
  single: '03',
  multiple: '04',
  date: '05',
  files: '06',
  stars: '07',
  checkup: '08',
  select: '09',
  selectMany: '10',
  number: '11',
  place: '12',
} as const
export type FormKind = (typeof FORM)[keyof typeof FORM]

export interface FormItem {
  type: FormKind
  /** The question. */
  title: string
  /** 1: must be answered while it shows. */
  isRequire?: number
  /** HTML; offered behind "说明". */
  description?: string
  /** The item's key within its form; answers are stored under it. */
  uniqueValue: string
  feedback: FormAnswer
  /** Options of choices, levels of a rating. */
  task?: FormOption[]
  /** The single choice on which the item depends; empty: always shown. */
  bindKey?: string
  /** Ids of that choice's options under which the item shows. */
  bindOptionKey?: (number | string)[] | string
  /** In records of the old layout: the one value under which it shows. */
  bindValue?: number | string
  isShow?: boolean
  /** A check-up that failed needs a photo. */
  isMustUploadPic?: boolean
  minNum?: number
  maxNum?: number
  /** 1: whole numbers only. */
  isInteger?: number
  /** Path of the options, for a select list that loads them. */
  urlData?: string
  isDataList?: boolean
  isPicture?: boolean
  /** In a copied group: what it was called where it came from. */
  oldUniqueValue?: string
  oldBindKey?: string
  latitude?: number
  longitude?: number
}

export interface FormOption {
  id?: number | string
  title: string
  /** Levels of a rating: for so many stars. */
  score?: number
  alias?: string
  tags?: { title: string; seleted: boolean }[]
}

/**
 * The type of an answer: "" for a text, choice or date, [] for lists, 0 for stars, {} for a check-up, null for a
 * number.
 */
export type FormAnswer = string | number | null | string[] | FormFile[] | Checkup | FormPlace

export interface FormFile {
  attachCode: string
  url: string
  name: string
}

export interface Checkup {
  /** 1 passed, 0 failed, "-1" not yet judged; stored ones may be texts. */
  qualified?: number | string
  feedback?: string
  fileList?: FormFile[]
}

export interface FormPlace {
  address?: string
  coordinate?: { address: string; longitude: number; latitude: number }
}

/** The acceptance data of an order: files by the items of a template, and free attachments. */
export interface AcceptanceData {
  list: AcceptanceItem[]
  /** 1: the user executes the work order and may end it. */
  isOperator?: 0 | 1
  /** "1": the bill is filled in and signed on the phone, and no item takes words. */
  orderAcceptListType: string
  feedbackDocFileVO?: { feedbackDicFileInfoVO?: { fileUrls?: { fileId: string; fileName: string }[] } }
}

export interface AcceptanceItem {
  id: string
  orderCode: string
  feedbackTemplateId: string
  /** Its name. */
  feedbackTemplateType: string
  /** "0": it can't be left out. */
  required: '0' | '1'
  /** 1 pictures, 2 words, 3 both; none: pictures. */
  contentType?: 1 | 2 | 3 | null
  /** 1: the bill that is signed on the phone. */
  isElectronic?: 0 | 1
  /** The files' codes with "," between them. */
  fileId: string
  fileUrls?: { attachCode: string; url: string; fileName: string }[]
  description: string
}

/** The changes of one save. Null versions skip the check for changes by others. */
export interface NewAcceptance {
  feedBackList: Pick<AcceptanceItem, 'id' | 'fileId' | 'orderCode' | 'description' | 'feedbackTemplateId'>[]
  /** The free attachments' codes, joined by ",". */
  files: { fileId: string; orderCode: string }
  templateVersion: number | null
  fileVersion: number | null
}

/**
 * Version numbers for optimistic locking: they rise with each change, so that nobody overwrites what he hasn't seen.
 */
export interface AcceptanceVersions {
  templateVersion: number
  fileVersion: number
}

/** How the main sheet of a kind of work is filled in. */
export interface AcceptanceExplanation {
  taskType: string
  /** HTML. */
  explainInfo: string
}

/** The acceptance bill, which the engineer fills in and both sides sign. */
export interface AcceptanceBill {
  orderCode: string
  projectName: string
  networkName: string
  endUserAddress: string
  endUserContact: string
  endUserPhone: string
  /** JSON: `{ itemList: BillSection[] }`. It goes back as the bare list. */
  content: string
  /** Addresses of the signatures' pictures; empty where nobody has signed. */
  engineerSign?: string | null
  userSign?: string | null
}

export interface NewBill {
  orderCode: string
  endUserContact: string
  endUserPhone: string
  /** JSON: `BillSection[]`. */
  content: string
  userSign: string
  engineerSign: string
}

export interface BillSection {
  name: string
  fields: BillField[]
  /** One for each device or other entry. */
  values: BillRow[]
  foldOpenKey?: boolean
}

export interface BillField {
  name: string
  /** The key of its answer in a row. Where the server answers itself, the answer stands in the field. */
  value: string
  /** Anything else is free text. */
  type?: 'radio' | 'multi' | 'upload' | (string & {})
  required?: boolean
  option?: { label: string; value: string }[]
  /** The key of the row's entry that stands in an empty field. */
  tipsValue?: string
  /** It can be changed in a row of the template, too. */
  trim?: boolean
  [answer: string]: unknown
}

/** The answers of a row by their fields' keys: a text, or a list of choices or picture addresses. */
export interface BillRow {
  /** "mould": it comes from the template, whose words stay. */
  from?: string
  /** It can't be deleted. */
  disabledValue?: boolean
  foldOpenKey?: boolean
  /** Tells it from the others for good. */
  uid?: string
  ss?: string
  [answer: string]: unknown
}

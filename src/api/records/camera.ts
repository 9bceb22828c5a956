/** Watermarks: the order's own, the users' templates, and photos taken without an order. */

/** A line of a watermark. */
export interface WatermarkItem {
  /** The kind of the value: 3 address, 5 date, 7 date and time, 8 text, 9 user, 11 number … */
  dataType?: number
  /** "0" fixed text, "1" typed by the user, "2" filled by the app. */
  itemType?: '0' | '1' | '2'
  itemName: string
  itemContent?: string
  /** Hidden. */
  disable?: boolean
  canDisable?: boolean
  /** 1: keeps its place when the lines are sorted. */
  positionLock?: number
  sortOrder?: number
  /** 0: its name can't be changed. */
  canUpdate?: number
  timeFormatType?: string
  addressFormatType?: string
  commonOptionList?: { id?: string; value: string }[]
  fieldKey?: string
  /** The user has said which address stands here: it stays until he looks for the place again. */
  placed?: boolean
}

/** The watermark of an order's photos. */
export interface WatermarkConfig {
  markTitle: string
  itemList: WatermarkItem[]
}

/** A template as it is stored; numbers may come back as texts. */
export interface WmTemplate {
  id?: string
  templateName: string
  templateType?: number
  titleWords: string
  titleWordsSize?: string
  titleWordsColour?: string
  titleBg?: string
  titleLogo?: string
  /** JSON text of `WmEntry[]`. */
  templateContent: string
  /** The same entries, as they are sent. */
  wmTemplateContentDetailPOS?: WmEntry[]
  contentWordsSize?: string
  contentWordsColour?: string
  contentBg?: string
  /** Opacity in per cent. */
  pellucidity?: string
  /** Corner: "0" bottom left, "1" top left, "2" bottom right, "3" top right. */
  place?: string
  placeLabel?: string
  fileId?: string
  sliderSize?: string
  sliderWidth?: string
  /** 1: one of the maker's, for everybody. */
  isCommon?: number
  /** 1: shared with the team. */
  isShare?: number
  /** 0: deleted from the user's own list. */
  dataState?: string | number
  isEnabled?: number
  createUser?: string
}

export interface WmEntry {
  dataNameKey: string
  /** The label; for a fixed text the text itself. */
  dataKey: string
  dataValue?: string
  dataType?: number | string
  /** 0 the title, 1 a line. */
  fieldAttrType?: number
  itemType?: string
  /** 0: hidden. */
  isEnabled?: number | string
  canDisable?: number | boolean | string
  positionLock?: number
  canUpdate?: number
  sortOrder?: number
  content?: string
  disable?: boolean
  timeFormatType?: string
  addressFormatType?: string
}

/** A photo taken without an order, as the camera submits it. */
export interface NewWatermarkPhoto {
  photoCode: string
  /** 1: the provider's administrator sees it too. */
  syncSupplier: 0 | 1
  templateId?: string
  templateName: string
  remark: string
  locationAddr: string
  gpsLatitude: number | ''
  gpsLongitude: number | ''
  projectName: string
  networkName: string
  watermarkInfoList: { fieldKey: string; fieldName: string; fieldValue: string }[]
  wmTemplateContentDetailPOS: WmEntry[]
  /** A template that isn't stored yet goes along. */
  insertWmTemplate?: WmTemplate
  /** When the shutter was pressed, in milliseconds: the photo may arrive days later. */
  photoTime?: number
}

/** Photos of one user, template, project, site and remark on one day. */
export interface WatermarkPhoto {
  id: string
  photoCodeList: string[]
  remark: string
  templateId: string
  templateName: string
  /** "yyyy-MM-dd hh:mm:ss" */
  createTime: string
  engineerName: string
  locationAddr: string
  gpsLatitude: number | ''
  gpsLongitude: number | ''
  projectName: string
  networkName: string
  syncSupplier: 0 | 1
}

/** The options of the photo album's filters. */
export interface PhotoFilters {
  templateNameList: string[]
  projectNameList: string[]
}

export interface PhotoCounts {
  photoNum: number
  waterMarkNum: number
  projectNum: number
  areaNum: number
}

/** A text that the user often writes into watermarks. */
export interface CommonOption {
  id: string
  content: string
}

/** An engineer's log: his notes of an order's day, or photos taken without an order. */
export interface EngineerLog {
  id: string
  /** 1 of an order, 2 photos. */
  logType: 1 | 2
  engineerName: string
  /** The code of his picture. */
  avatar: string
  /** "yyyy-MM-dd hh:mm:ss" */
  createTime: string
  /** Of photos: the name of their watermark. */
  templateName: string
  remark: string
  /** Of an order's log. */
  projectName: string
  taskNo: string
  /** Per cent. */
  progress: number
  photoCodeList: string[]
  locationAddr: string
  gpsLatitude: number | ''
  gpsLongitude: number | ''
}

/** The filters of the list of logs; "" for all. */
export interface LogFilters {
  logType: string
  startTime: string
  endTime: string
  engineerId: string
  keyword?: string
  roleCode?: string
}

/** One log, with its neighbours under the same filters; "" where there is none. */
export interface EngineerLogDetail extends EngineerLog {
  preId: string
  nextId: string
  isHistory?: '1' | '2'
  feedbackInfo?: string
  feedbackInfoNew?: string
  templateInfo?: string
}

export interface LogCounts {
  logNum: number
  photoNum: number
  projectNum: number
  areaNum: number
}

/** Somebody who wrote logs. */
export interface LogEngineer {
  engineerId: string
  userAccount: string
  name: string
}

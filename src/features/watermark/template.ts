/*
 * Converts watermark templates from their stored form into the camera's watermark and back. On the
 * way in, the lines are parsed, stripped of the title entry, sorted and mapped one by one, with
 * defaults for settings that are blank or unreadable. On the way out, each line is written twice:
 * in brief as JSON, and as a detail object with its text, formats and a type that may have to be
 * derived from its name. The copy for the phone takes the same way out but stores the details as
 * the JSON, so that the way in can read them again.
 */
import type { WatermarkItem, WmEntry, WmTemplate } from '@/api/records/camera'
import { countOn, getDefaultContentByType, startColours, type Facts, type WaterInfo } from './record'

/**
 * Null and undefined become '', so callers can add a default with `||`.
 */
const trimmed = (value: unknown): string => String(value ?? '').trim()
/**
 * Only text without a leading number gives `usual`; 0 is kept. Callers for which 0 makes no sense
 * add their own `||`.
 */
const whole = (value: unknown, usual: number): number => {
  const number = Number.parseInt(String(value), 10)
  return Number.isNaN(number) ? usual : number
}

/** Converts a stored template into a watermark, which is merged into the current one. */
export function convertTemplateToWaterInfo(
  template: WmTemplate | undefined,
  facts: Facts,
): Omit<WaterInfo, 'waterX' | 'waterY'> | undefined {
  if (!template) return
  const title = trimmed(template.titleWords) || trimmed(template.templateName)
  // Entries with fieldAttrType 0 are left out of the list because the title has its own field; a
  // missing fieldAttrType counts as 1. `filter` makes a new array, so sorting in place doesn't
  // touch the parsed one.
  return {
    templateName: template.templateName,
    templateId: template.id,
    templateType: template.templateType,
    title,
    content: title,
    disable: false,
    list: entriesOf(template.templateContent)
      .filter(({ fieldAttrType }) => Number(fieldAttrType ?? 1) !== 0)
      .sort((a, b) => (a.sortOrder ?? 0) - (b.sortOrder ?? 0))
      .map((entry) => itemOf(entry, facts)),
    waterOpacity: whole(template.pellucidity, 50),
    placeLabel: trimmed(template.place) || '0',
    titleBgColor: trimmed(template.titleBg) || startColours.titleBgColor,
    titleTxtColor: trimmed(template.titleWordsColour) || startColours.titleTxtColor,
    contentBgColor: trimmed(template.contentBg) || startColours.contentBgColor,
    contentTxtColor:
      trimmed(template.contentWordsColour) ||
      (Number(template.templateType) === 30 ? '#FFFFFF' : startColours.contentTxtColor),
    titleLogo: trimmed(template.titleLogo),
    titleWordsSize: whole(template.titleWordsSize, 0) || undefined,
    contentWordsSize: whole(template.contentWordsSize, 0) || undefined,
    fileId: trimmed(template.fileId),
    sliderSize: whole(template.sliderSize, 100) || 100,
    sliderWidth: whole(template.sliderWidth, 100) || 100,
    createUser: template.createUser,
    isCommon: template.isCommon,
    isShare: template.isShare,
  }
}

function entriesOf(content: unknown): WmEntry[] {
  try {
    // An empty string skips JSON.parse, which would throw. Content that is already an array passes
    // through unparsed.
    const entries: unknown = typeof content === 'string' && content ? JSON.parse(content) : content
    return Array.isArray(entries) ? entries : []
  } catch (error) {
    // The template stays usable without its lines: title, colours and sizes come from other
    // fields.
    console.warn('The lines of a watermark template can not be read', error)
    return []
  }
}

/** Times and places aren't set here: `filledLines` writes them in their formats. */
const itemOf = (entry: WmEntry, facts: Facts): WatermarkItem => ({
  dataType: entry.dataType as number,
  itemType: entry.itemType as WatermarkItem['itemType'],
  itemName: entry.dataKey,
  itemContent: getDefaultContentByType(entry, facts),
  disable: String(entry.isEnabled) === '0',
  canDisable: ['1', 'true'].includes(String(entry.canDisable)),
  positionLock: entry.positionLock,
  sortOrder: entry.sortOrder,
  canUpdate: entry.canUpdate,
  timeFormatType: entry.timeFormatType,
  addressFormatType: entry.addressFormatType,
})

/**
 * Converts a watermark into the form in which the server stores it. The server knows two forms of the lines, so it gets
 * both.
 */
export function convertWaterInfoToTemplate(water: WaterInfo | undefined): WmTemplate | undefined {
  if (!water) return
  // Lines without an order start at 2, since the title entry holds 1.
  const common = ({ positionLock, canUpdate, sortOrder }: WatermarkItem, index: number) => ({
    positionLock: positionLock === 1 ? 1 : 0,
    canUpdate: canUpdate === 0 ? 0 : 1,
    sortOrder: sortOrder ?? index + 2,
  })
  // Its fieldAttrType of 0 is what `convertTemplateToWaterInfo` recognises the title by, so that
  // it doesn't come back as a line.
  const title: WmEntry = {
    dataNameKey: 'workTitle',
    dataKey: trimmed(water.title) || trimmed(water.content),
    dataType: 8,
    fieldAttrType: 0,
    positionLock: 1,
    canUpdate: 0,
    sortOrder: 1,
  }
  // The brief form has no texts or formats, and its types are reduced to families: 3, 4 and 10 all
  // become 10, and a type outside the table becomes 8.
  const lines = water.list.map((item, index): WmEntry => ({
    ...common(item, index),
    dataNameKey: `field_${index + 2}`,
    dataKey: item.itemName ?? '',
    dataType: families[Number(item.dataType)] ?? 8,
    fieldAttrType: 1,
    disable: item.disable,
    canDisable: item.canDisable,
  }))
  // The type is looked for in three places: the line's own, then the one for its key, then its
  // name. An own type of 0 counts, because it is the text "0" by then. Without a type, 验收时间 isn't
  // in `fieldKeys`, gets a key such as key1, and becomes "7" through 时间 in its name.
  const details = water.list.map((item, index): WmEntry => {
    const dataNameKey = fieldKeys[item.itemName] ?? `key${index + 1}`
    return {
      ...common(item, index),
      dataNameKey,
      dataKey: item.itemName ?? '',
      dataType: trimmed(item.dataType) || keyKinds[dataNameKey] || kindByName(item.itemName ?? ''),
      canDisable: item.canDisable ? 1 : 0,
      isEnabled: item.disable ? 0 : 1,
      content: item.itemContent ?? '',
      itemType: item.itemType,
      timeFormatType: item.timeFormatType,
      addressFormatType: item.addressFormatType,
    }
  })
  // Numbers are stored as text. Opacity uses `??` so that 0 survives, whereas a size of 0 is
  // replaced by its default.
  return {
    id: water.templateId,
    templateName: water.templateName || water.title || '',
    templateType: water.templateType,
    titleLogo: water.titleLogo || '',
    titleWords: trimmed(water.title),
    titleWordsSize: String(water.titleWordsSize || 11),
    titleWordsColour: trimmed(water.titleTxtColor) || startColours.titleTxtColor,
    titleBg: trimmed(water.titleBgColor) || startColours.titleBgColor,
    templateContent: JSON.stringify([title, ...lines]),
    contentWordsSize: String(water.contentWordsSize || 11),
    contentWordsColour: trimmed(water.contentTxtColor) || '#000000',
    contentBg: trimmed(water.contentBgColor) || startColours.contentBgColor,
    place: trimmed(water.placeLabel) || '0',
    pellucidity: String(water.waterOpacity ?? 50),
    fileId: water.fileId || '',
    sliderSize: String(water.sliderSize || 100),
    sliderWidth: String(water.sliderWidth || 100),
    dataState: '1',
    wmTemplateContentDetailPOS: details,
    isEnabled: 1,
    createUser: water.createUser,
    isCommon: water.isCommon,
    isShare: water.isShare,
  }
}

/**
 * The watermark in the form in which the phone stores it for the next start of the camera: with the numbers that were
 * used last, and with the fields that the server would add.
 */
export function templateToKeep(water: WaterInfo): WmTemplate {
  // Reading a template counts its numbers on by one, so they are set back first: a line that shows
  // 8 is kept as 7 and shows 8 again at the next start.
  const template = convertWaterInfoToTemplate({ ...water, list: countOn(water.list, -1) })!
  // `itemOf` reads content, isEnabled and the formats, which only the details have. They lack the
  // title entry, but the title is read from titleWords.
  return { ...template, templateContent: JSON.stringify(template.wmTemplateContentDetailPOS) }
}

/** The numbers that templates use for these kinds; all others are texts. */
const families: Record<number, number> = { 3: 10, 4: 10, 10: 10, 5: 12, 6: 12, 7: 12, 12: 12, 9: 9, 11: 11 }

/**
 * Several names can share a key, which then decides the type through `keyKinds`. A new key here
 * needs an entry there, or its type is guessed from the name.
 */
const fieldKeys: Record<string, string> = {
  时间: 'timeHs',
  日期: 'dateHs',
  时分: 'hourMinute',
  时刻: 'hourMinute',
  施工时间: 'workTime',
  打卡时间: 'clockTime',
  地点: 'addressDetail',
  地址: 'addressDetail',
  详细位置: 'addressDetail',
  详细地点: 'addressDetail',
  市区: 'addressCity',
  '市、区': 'addressCity',
  施工地点: 'workAddress',
  工作地点: 'workAddress',
  打卡人: 'userName',
  汇报人: 'userName',
  施工人: 'userName',
  用户: 'userName',
  用户名: 'userName',
  验收人: 'verifyUser',
  项目名称: 'projectName',
  工程名称: 'projectName',
  网点名称: 'networkName',
  施工内容: 'workContent',
  工作内容: 'workContent',
  工作汇报: 'workReport',
  备注: 'remark',
  标题: 'workTitle',
}

const keyKinds: Record<string, string> = {
  hourMinute: '6',
  dateHs: '5',
  timeHs: '7',
  workTime: '7',
  clockTime: '7',
  addressCity: '4',
  addressDetail: '3',
  workAddress: '3',
  userName: '9',
  verifyUser: '9',
  projectName: '2',
  networkName: '2',
  workContent: '2',
  workReport: '2',
  remark: '2',
  workTitle: '8',
}

/**
 * The first match wins, so the order matters: 市区地址 is "4" because 市区 is tested before 地址.
 */
const nameShapes: [RegExp, string][] = [
  [/^(时分|时刻)$/, '6'],
  [/^日期$/, '5'],
  [/时间/, '7'],
  [/市、?区/, '4'],
  [/详细位置|详细地点|地点|地址/, '3'],
  [/人|^用户名$/, '9'],
]
/**
 * Names that match no shape count as "2", like 备注 and the other plain texts in `keyKinds`.
 */
const kindByName = (name: string) => nameShapes.find(([shape]) => shape.test(name))?.[1] ?? '2'

import type { WmEntry, WmTemplate } from '../../../src/api/records/camera'
import { now } from '../../clock'
import { withKinds, type KindsOf } from '../../kinds'
import { refuse } from '../../on'
import { collection } from '../../store'
import { type User } from '../../who'

export type StoredTemplate = WmTemplate & {
  id: string
  /** "" for the maker's own. */
  owner: string
  supplierId: string
  time: number
  /**
   * A user's own version of one of the maker's or the team's, or the name that his phone gave it before it arrived:
   * asked by that id, he gets this one.
   */
  copyOf?: string
  /** When the newest photo was taken whose numbers it keeps. */
  numbered?: number
}

export const templates = collection<StoredTemplate>('wmTemplates')
/** Which template each user has used last. */
const lastUsed = collection<{ id: string; templateId: string }>('wmLastUsed')

const LINE = {
  dataKey: 'text',
  'dataNameKey?': 'text',
  'dataValue?': 'text',
  'dataType?': 'number',
  'fieldAttrType?': 'number',
  'itemType?': 'text',
  'isEnabled?': 'number',
  'positionLock?': 'number',
  'canUpdate?': 'number',
  'sortOrder?': 'number',
  'content?': 'text',
} as const satisfies KindsOf<WmEntry>

/** Lines that the app fills by their name. */
const FILLED = ['项目名称', '网点名称', '任务名称', '工序名称', '执行人', '施工时间', '服务地址', '经纬度']

/** The lines as they are stored, whichever of the two lists a caller sent whole. */
function contentOf({ wmTemplateContentDetailPOS, templateContent }: WmTemplate): WmEntry[] {
  const lines = wmTemplateContentDetailPOS ?? readEntries(templateContent)
  return withKinds({ lines: [LINE] }, { lines })
    .lines.filter((entry) => entry.fieldAttrType !== 0)
    .map((entry, index) => ({
      ...entry,
      fieldAttrType: 1,
      itemType: FILLED.includes(entry.dataKey) ? '2' : (entry.itemType ?? '1'),
      isEnabled: String(entry.isEnabled ?? 1) === '0' || entry.disable === true ? 0 : 1,
      content: entry.content ?? '',
      dataValue: entry.content ?? entry.dataValue ?? '',
      sortOrder: entry.sortOrder ?? index + 2,
    }))
}

function readEntries(text: unknown): WmEntry[] {
  try {
    const list: unknown = JSON.parse(String(text))
    return Array.isArray(list) ? (list as WmEntry[]) : []
  } catch {
    return []
  }
}

/** A template as lists and the camera get it: with its lines as JSON, and without the server's own fields. */
export function shown(template: StoredTemplate): WmTemplate {
  const {
    owner: _owner,
    supplierId: _supplierId,
    time: _time,
    copyOf: _copyOf,
    numbered: _n,
    ...rest
  } = template
  return rest
}

export function keepTemplate(
  given: WmTemplate,
  user?: User,
  more: Partial<StoredTemplate> = {},
): StoredTemplate {
  const { id: _id, wmTemplateContentDetailPOS: _lines, ...rest } = given
  return templates.add({
    ...rest,
    templateName: given.templateName || given.titleWords || '未命名水印',
    templateContent: JSON.stringify(contentOf(given)),
    // Only the maker's own are for everybody, and sharing is a step of its own.
    isCommon: 0,
    isShare: 0,
    dataState: '1',
    isEnabled: 1,
    createUser: user?.name ?? '',
    owner: user?.id ?? '',
    supplierId: user?.supplierId ?? '',
    time: now(),
    ...more,
  } as StoredTemplate)
}

/** The template that a user means by an id: his own version where he has one. */
export const meant = (id: unknown, user: User) =>
  templates.find((one) => one.copyOf === String(id) && one.owner === user.id) ??
  templates.get(String(id ?? ''))

/** Shared with the people of one's provider; who has none shares with nobody. */
export const isTeams = ({ isShare, supplierId }: StoredTemplate, user: User): boolean =>
  isShare === 1 && !!supplierId && supplierId === user.supplierId

export const maySee = (one: StoredTemplate, user: User): boolean =>
  one.owner === user.id || one.isCommon === 1 || isTeams(one, user)

/** Changes the user's own template; of anybody else's he gets a version of his own. */
export function changeTemplate(given: WmTemplate, user: User): StoredTemplate {
  const found = meant(given.id, user)
  if (!found || !maySee(found, user)) refuse('水印模板不存在')
  if (found.owner !== user.id) return keepTemplate(given, user, { copyOf: found.id })
  const { id: _id, wmTemplateContentDetailPOS: _lines, isCommon: _common, isShare: _share, ...rest } = given
  const { owner, supplierId, copyOf } = found
  return Object.assign(found, rest, {
    owner,
    supplierId,
    copyOf,
    templateContent: JSON.stringify(contentOf(given)),
    time: now(),
  })
}

/**
 * The own version that a phone has begun, under the name that it gave it: ten photos that wait for a network bring it
 * along, and make one.
 */
export function ownVersion(given: WmTemplate, user: User): StoredTemplate {
  const copyOf = given.id && !templates.get(given.id) ? String(given.id) : undefined
  const known = copyOf && templates.find((one) => one.copyOf === copyOf && one.owner === user.id)
  return known || keepTemplate(given, user, { copyOf })
}

/** The own version that photos bring along. Taking one of the maker's again makes no second one that looks the same. */
export function versionOfPhotos(given: WmTemplate, user: User): StoredTemplate {
  const isBegun = !!templates.find((one) => one.copyOf === String(given.id) && one.owner === user.id)
  const look = lookOf(given)
  const same = templates.find((one) => one.owner === user.id && !isDeleted(one) && lookOf(one) === look)
  return isBegun || !same ? ownVersion(given, user) : same
}

/** All that a template sets, without what each photo says anew. */
const lookOf = (one: WmTemplate) => {
  const { templateName, templateType, titleWords, titleBg, titleLogo, contentBg } = one
  const { titleWordsSize, titleWordsColour, contentWordsSize, contentWordsColour } = one
  const lines = contentOf(one).map(({ dataKey, dataType, itemType, isEnabled, content, ...line }) => {
    const { timeFormatType, addressFormatType } = line
    const typed = itemType === '1' && ['0', '8'].includes(String(dataType)) && content
    return [dataKey, String(dataType), isEnabled, timeFormatType, addressFormatType, typed]
  })
  const title = [templateName, templateType, titleWords, titleWordsSize, titleWordsColour, titleBg, titleLogo]
  const sizes = [one.pellucidity, one.place, one.sliderSize, one.sliderWidth].map(String)
  return JSON.stringify([title, contentWordsSize, contentWordsColour, contentBg, sizes, lines])
}

/** The newest photo says how far its template has counted. */
export function countOn(template: StoredTemplate, lines: WmEntry[] = [], time: number): void {
  if (time < (template.numbered ?? 0)) return
  const numbers = new Map(
    lines.filter(({ dataType }) => Number(dataType) === 11).map((line) => [line.dataKey, line.content]),
  )
  if (!numbers.size) return
  const stored = readEntries(template.templateContent).map((line) => {
    const content = Number(line.dataType) === 11 ? numbers.get(line.dataKey) : undefined
    return content === undefined ? line : { ...line, content, dataValue: content }
  })
  template.numbered = time
  template.templateContent = JSON.stringify(stored)
}

/** Those used last stand first in a user's own list. */
export function use(template: StoredTemplate, user: User): void {
  lastUsed.add({ id: user.id, templateId: template.id })
  if (template.owner === user.id) template.time = now()
}

/** Who has deleted a template doesn't find it in his camera again; the team's own stand in nobody's list. */
const isDeleted = ({ dataState, isShare }: StoredTemplate) => String(dataState) === '0' && isShare !== 1

/** Never none: the camera would stay shut. */
export function lastTemplate(user: User): StoredTemplate {
  const last = templates.get(lastUsed.get(user.id)?.templateId)
  return last && maySee(last, user) && !isDeleted(last) ? last : templates.find((one) => one.isCommon === 1)!
}

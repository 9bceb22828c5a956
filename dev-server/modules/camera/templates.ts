/** The templates for watermarks: the maker's, those of teams, and the users' own. */
import type { WmEntry, WmTemplate } from '../../../src/api/records/camera'
import { now } from '../../clock'
import { convertFields, type FieldsOf } from '../../convert'
import { refuse } from '../../on'
import { collection } from '../../store'
import { type User } from '../../who'

export type StoredTemplate = WmTemplate & {
  id: string
  /** The owner's id; "" for the maker's templates. */
  owner: string
  supplierId: string
  time: number
  /**
   * For a user's own version of a template: the id of the original, or the temporary id from his phone. Requests with
   * that id get this version.
   */
  copyOf?: string
  /** The time of the newest photo whose numbers are stored in the template. */
  numbered?: number
}

export const templates = collection<StoredTemplate>('wmTemplates')
/** The template that each user has used last. */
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
} as const satisfies FieldsOf<WmEntry>

/** Lines that the app fills in, by their names. */
const FILLED = ['项目名称', '网点名称', '任务名称', '工序名称', '执行人', '施工时间', '服务地址', '经纬度']

/** The template's lines. Callers send them in one of two lists, and the other one may be incomplete. */
function contentOf({ wmTemplateContentDetailPOS, templateContent }: WmTemplate): WmEntry[] {
  const lines = wmTemplateContentDetailPOS ?? readEntries(templateContent)
  return convertFields({ lines: [LINE] }, { lines })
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

/**
 * The template in the form that the app expects: with its lines as JSON, and without fields that only the server needs.
 */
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
    // Users can't create templates for everybody, and sharing is an action of its own.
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

/** The template for an id: the user's own version, if he has one. */
export const meant = (id: unknown, user: User) =>
  templates.find((one) => one.copyOf === String(id) && one.owner === user.id) ??
  templates.get(String(id ?? ''))

/** Whether a template is shared with the user's provider. Without a provider there is nobody to share with. */
export const isTeams = ({ isShare, supplierId }: StoredTemplate, user: User): boolean =>
  isShare === 1 && !!supplierId && supplierId === user.supplierId

export const maySee = (one: StoredTemplate, user: User): boolean =>
  one.owner === user.id || one.isCommon === 1 || isTeams(one, user)

/** Changes the user's own template. If the template belongs to somebody else, a copy of his own is created. */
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
 * The user's version of a template with a temporary id from his phone. Several photos may bring the same one, but it is
 * stored only once.
 */
export function ownVersion(given: WmTemplate, user: User): StoredTemplate {
  const copyOf = given.id && !templates.get(given.id) ? String(given.id) : undefined
  const known = copyOf && templates.find((one) => one.copyOf === copyOf && one.owner === user.id)
  return known || keepTemplate(given, user, { copyOf })
}

/** The template that came with a photo. If it looks the same as an existing version, that one is used. */
export function versionOfPhotos(given: WmTemplate, user: User): StoredTemplate {
  const isBegun = !!templates.find((one) => one.copyOf === String(given.id) && one.owner === user.id)
  const look = lookOf(given)
  const same = templates.find((one) => one.owner === user.id && !isDeleted(one) && lookOf(one) === look)
  return isBegun || !same ? ownVersion(given, user) : same
}

/** The look of a template, without the texts that differ for each photo. */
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

/** Updates the numbers of a template from its newest photo. */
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

/** Templates that were used last come first in the user's own list. */
export function use(template: StoredTemplate, user: User): void {
  lastUsed.add({ id: user.id, templateId: template.id })
  if (template.owner === user.id) template.time = now()
}

/** A template that the user has deleted isn't used any more. Those of the team are never in anybody's own list. */
const isDeleted = ({ dataState, isShare }: StoredTemplate) => String(dataState) === '0' && isShare !== 1

/** There is always an answer, since the camera doesn't open without a template. */
export function lastTemplate(user: User): StoredTemplate {
  const last = templates.get(lastUsed.get(user.id)?.templateId)
  return last && maySee(last, user) && !isDeleted(last) ? last : templates.find((one) => one.isCommon === 1)!
}

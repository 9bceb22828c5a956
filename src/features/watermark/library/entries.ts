import type { WmEntry, WmTemplate } from '@/api/records/camera'

/** The lines of a stored template; undefined if they can't be parsed. */
export function entriesIn({ templateContent }: Pick<WmTemplate, 'templateContent'>): WmEntry[] | undefined {
  if (!templateContent) return []
  try {
    const entries: unknown = JSON.parse(templateContent)
    return Array.isArray(entries) ? (entries as WmEntry[]) : undefined
  } catch {
    return
  }
}

/** The text on a template's card: the first two lines, and the names of the others. */
export function contentText(template: WmTemplate): string {
  const entries = (entriesIn(template) ?? []).filter(
    ({ isEnabled, fieldAttrType }) => String(isEnabled) !== '0' && Number(fieldAttrType ?? 1) !== 0,
  )
  const lines = entries
    .slice(0, 2)
    .map(({ dataKey, dataType, dataValue = '' }) =>
      Number(dataType) === 2 ? dataKey : `${dataKey}:${dataValue}`,
    )
  const rest = entries.slice(2).map(({ dataKey }) => dataKey)
  return [...lines, ...(rest.length ? [rest.join('、')] : [])].join('\n')
}

/** The background colour with the template's opacity; white if the colour is invalid. */
export function groundOf({ contentBg, pellucidity }: WmTemplate): string {
  const [, short, long] = /^#?(?:([\da-f]{3})|([\da-f]{6}))$/i.exec(contentBg?.trim() ?? '') ?? []
  const hex = long ?? (short ? short.replaceAll(/./g, '$&$&') : 'ffffff')
  const opacity = String(pellucidity ?? '') ? Number(pellucidity) / 100 : 1
  const [red, green, blue] = [0, 2, 4].map((at) => Number.parseInt(hex.slice(at, at + 2), 16))
  return `rgb(${red} ${green} ${blue} / ${Number.isNaN(opacity) ? 1 : opacity})`
}

/**
 * An allowlist of the request fields that statistics may contain. All others stay on the phone, since requests carry
 * tokens, identity cards and bank cards.
 */
const sayable = new Set(
  `id orderCode workOrderCode taskNo projectNo projectCode networkNo demandNo informationNo quoteNo taskId
  type taskType status orderStatus workStatus disposeState contentType businessCategoryCode
  pageNum pageNo pageSize`.split(/\s+/),
)

export function sayableFields(data: unknown): Record<string, unknown> {
  const fields = Object.entries((data ?? {}) as object)
  return Object.fromEntries(fields.filter(([name, value]) => sayable.has(name) && typeof value !== 'object'))
}

/** Removes long numbers from a server's message, which may repeat what the user typed, such as an identity card's. */
export const withoutNumbers = (text: string): string => text.replace(/\d{14,}[\dXx]/g, '***')

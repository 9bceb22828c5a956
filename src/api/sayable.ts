/**
 * The fields of a request that statistics may see. Whatever isn't named here stays on the phone: requests
 * carry tokens, identity cards and bank cards.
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

/** A server's message can repeat what the user typed, numbers of identity and bank cards among it. */
export const withoutNumbers = (text: string): string => text.replace(/\d{14,}[\dXx]/g, '***')

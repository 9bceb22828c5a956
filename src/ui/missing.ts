/** The labels of the required fields that are still empty, for the line of a `BottomBar`. */
export const stillEmpty = (fields: Record<string, unknown>): string[] =>
  Object.entries(fields)
    .filter(([, value]) => (typeof value === 'string' ? !value.trim() : !value))
    .map(([name]) => name)

/** What is still empty, by the names under which the user knows it: for the line of a `BottomBar`. */
export const stillEmpty = (fields: Record<string, unknown>): string[] =>
  Object.entries(fields)
    .filter(([, value]) => (typeof value === 'string' ? !value.trim() : !value))
    .map(([name]) => name)

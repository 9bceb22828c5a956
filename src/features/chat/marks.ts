/** The parsed extension of a person or team; invalid JSON counts as empty. */
export function marksIn<Marks extends object>({
  serverExtension,
}: {
  serverExtension?: string
}): Partial<Marks> {
  try {
    return (JSON.parse(serverExtension || '{}') as Marks | null) ?? {}
  } catch {
    return {}
  }
}

/** What somebody's or a team's extension says; what can't be read counts as nothing. */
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

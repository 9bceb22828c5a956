/** Formats a file size: "820 B", "47.1 KB", "3.2 MB". */
export function parseFileSize(bytes: number): string {
  const units = ['B', 'KB', 'MB', 'GB']
  const step = Math.min(units.length - 1, Math.floor(Math.log2(Math.max(bytes, 1)) / 10))
  return `${+(bytes / 1024 ** step).toFixed(step ? 1 : 0)} ${units[step]}`
}

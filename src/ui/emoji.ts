import { shallowRef } from 'vue'
import { emojiIcon } from '@/lib/im/emoji'

/** The pictures, loaded when they are first needed. */
const pictures = shallowRef<Record<string, string>>()
let loading: Promise<unknown> | undefined

export function loadEmoji(): Promise<unknown> {
  loading ??= import('./emoji.json').then(({ default: found }) => (pictures.value = found))
  loading.catch(() => (loading = undefined))
  return loading
}

/** The URL of an emoji's picture by its name, such as "[大笑]"; "" until `loadEmoji` has loaded them. */
export function emojiUrl(name: string): string {
  const drawing = pictures.value?.[emojiIcon(name)]
  if (!drawing) return ''
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32">${drawing}</svg>`
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}

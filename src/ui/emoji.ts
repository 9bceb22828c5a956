import { shallowRef } from 'vue'
import { emojiIcon } from '@/lib/im/emoji'

/** The pictures, once something wants one. */
const pictures = shallowRef<Record<string, string>>()
let loading: Promise<unknown> | undefined

export function loadEmoji(): Promise<unknown> {
  loading ??= import('./emoji.json').then(({ default: found }) => (pictures.value = found))
  loading.catch(() => (loading = undefined))
  return loading
}

/** Where an emoji's picture is had, as "[大笑]" names it; empty until `loadEmoji` has fetched them. */
export function emojiUrl(name: string): string {
  const drawing = pictures.value?.[emojiIcon(name)]
  if (!drawing) return ''
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32">${drawing}</svg>`
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}

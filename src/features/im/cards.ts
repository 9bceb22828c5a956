import { showOnlyText } from '@/platform/feedback'
import { isKnown, openUrl } from '@/platform/pages'
import { editionSourceType } from './edition'

/** The target of a card: a page for each edition of the app, and its query as JSON. */
interface Leading {
  appUrl?: string
  eappUrl?: string
  pageParams?: string
}

/** Opens the page that a received card names, if the app has such a page. */
export function openCardPage({ appUrl = '', eappUrl = '', pageParams }: Leading): void {
  const named = editionSourceType() === '3' ? eappUrl : appUrl
  const [address = '', query = ''] = named.replace(/^\/+/, '').split('?')
  if (!isKnown(address)) return showOnlyText('该内容暂不支持查看')
  const pairs = Object.entries(read(pageParams))
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : String(value)])
    .map((pair) => pair.map((part) => encodeURIComponent(part!)).join('='))
  openUrl(`/${address}?${[query, ...pairs].filter(Boolean).join('&')}`)
}

function read(text = '{}'): object {
  try {
    return (JSON.parse(text) as object | null) ?? {}
  } catch {
    return {}
  }
}

/** The file name of a download: from the server's header, else the last part of its URL. A picture gets its ending. */
export function downloadNameOf(address: string, headers: Headers): string {
  const [, given] = /filename\*=UTF-8''([^;]+)/i.exec(headers.get('Content-Disposition') ?? '') ?? []
  // A data URL has no name in it.
  const last = address.startsWith('data:') ? '' : address.split(/[?#]/)[0]!.split('/').pop()!
  const name = decode(given ?? last) || 'file'
  const [, kind] = /^image\/(\w+)/.exec(headers.get('Content-Type') ?? '') ?? []
  return !kind || /\.\w{2,5}$/.test(name) ? name : `${name}.${kind === 'jpeg' ? 'jpg' : kind}`
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** What a loaded file is called: as the server says, else by the last part of its address. A picture gets its ending. */
export function downloadNameOf(address: string, headers: Headers): string {
  const [, given] = /filename\*=UTF-8''([^;]+)/i.exec(headers.get('Content-Disposition') ?? '') ?? []
  // An address that is the file itself has no name in it.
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

/**
 * The messages to the worker: first the file's path, then its content piece by piece, at the end "end". After "flush"
 * everything so far survives an empty battery.
 */
export type Sent = string[] | Blob | Uint8Array<ArrayBuffer> | 'flush' | 'end'

let file: FileSystemSyncAccessHandle | undefined
const piece = 4_194_304

async function take(sent: Sent): Promise<void> {
  if (Array.isArray(sent)) {
    let folder = await navigator.storage.getDirectory()
    for (const part of sent.slice(0, -1)) folder = await folder.getDirectoryHandle(part)
    file = await (await folder.getFileHandle(sent.at(-1)!)).createSyncAccessHandle()
  } else if (typeof sent === 'string') {
    file!.flush()
    if (sent === 'end') file!.close()
  } else if (sent instanceof Blob)
    for (let from = 0; from < sent.size; from += piece)
      write(new Uint8Array(await sent.slice(from, from + piece).arrayBuffer()))
  else write(sent)
}

function write(bytes: Uint8Array<ArrayBuffer>): void {
  const at = file!.getSize()
  file!.write(bytes, { at })
  // On a full disk `write` may write less than it was given, without an error. What it answers doesn't tell: in a private
  // window of Chromium it is a huge number then.
  if (file!.getSize() < at + bytes.length) throw new DOMException('The disk is full', 'QuotaExceededError')
}

onmessage = async ({ data }: MessageEvent<Sent>) => {
  try {
    await take(data)
    postMessage('')
  } catch (error) {
    file?.close()
    postMessage((error as Error).name || 'Error')
  }
}

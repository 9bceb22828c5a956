import { files, placeOf } from './index'
import { openWriter, type Writer } from './writer'

export interface Growing {
  /** Appends the next piece of the recording. */
  add: (piece: Blob) => void
  /** Answers the file's path. If the disk refused a piece, the whole recording is saved anew. */
  end: (whole: Blob) => Promise<string>
  /** Deletes what was written. */
  drop: () => void
}

/**
 * Writes a recording to disk while it is being made, so that a crash or an empty battery leaves what was recorded until
 * then. `save` creates the file. `begun` gets its path with each piece but the first, which may be only a header.
 */
export function grow(save: (content: Blob) => Promise<string>, begun: (path: string) => void): Growing {
  let path = ''
  let writer: Writer | undefined
  let written = Promise.resolve()
  let isDropped = false

  async function write(piece: Blob) {
    const isFirst = !writer
    if (!writer) {
      path = await save(new Blob([], { type: piece.type }))
      writer = await openWriter(await placeOf(path))
    }
    await writer.send(piece)
    await writer.send('flush')
    if (!isFirst && !isDropped) begun(path)
  }
  async function remove() {
    writer?.close()
    await files.remove(path)
  }
  return {
    add(piece) {
      if (piece.size) written = written.then(() => write(piece))
      written.catch(() => {})
    },
    async end(whole) {
      try {
        await written
        await writer!.send('end')
        writer!.close()
        return path
      } catch (error) {
        console.warn('A recording could not be written while it was being made', error)
        await remove()
        return save(whole)
      }
    },
    drop() {
      isDropped = true
      void written.then(remove, remove)
    },
  }
}

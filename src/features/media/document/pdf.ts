import {
  getDocument,
  GlobalWorkerOptions,
  PDFDataRangeTransport,
  PDFWorker,
} from 'pdfjs-dist/legacy/build/pdf.mjs'
import workerSrc from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url'
import type { PDFDocumentProxy } from 'pdfjs-dist'
import { CallFailure } from '@/api/failure'
import { files, isLocal } from '@/platform/files'
import { readPart } from '@/platform/http'
import { notThere } from './kind'

GlobalWorkerOptions.workerSrc = workerSrc

/**
 * Files that the PDF library needs for some documents: tables for Chinese characters, two symbol fonts, and decoders
 * for scanned pictures.
 */
const aids = import.meta.glob<string>(
  [
    '/node_modules/pdfjs-dist/cmaps/*.bcmap',
    '/node_modules/pdfjs-dist/standard_fonts/Foxit{Symbol,Dingbats}.pfb',
    '/node_modules/pdfjs-dist/wasm/{jbig2,openjpeg}.wasm',
  ],
  { query: '?url', import: 'default', eager: true },
)
class Aids {
  async fetch({ filename }: { filename: string }): Promise<Uint8Array> {
    const [, address] = Object.entries(aids).find(([path]) => path.endsWith(`/${filename}`)) ?? []
    if (!address) throw new Error(`No ${filename} here`)
    return (await readPart(address)).bytes
  }
}

type Read = (from: number, to: number) => Promise<Uint8Array<ArrayBuffer>>

/** Loads only the parts of the file that are needed. A failed part is requested again, so that no page stays empty. */
class Parts extends PDFDataRangeTransport {
  private over = false

  constructor(
    size: number,
    first: Uint8Array,
    private readonly read: Read,
  ) {
    super(size, first)
  }

  override requestDataRange(begin: number, end: number): void {
    const bring = async (): Promise<void> => {
      try {
        this.onDataRange(begin, await this.read(begin, end))
      } catch {
        if (!this.over) setTimeout(bring, 2000)
      }
    }
    void bring()
  }

  override abort(): void {
    this.over = true
  }
}

const stretch = 131_072

async function open(address: string): Promise<{ size: number; first: Uint8Array<ArrayBuffer>; read: Read }> {
  if (isLocal(address)) {
    const file = await files.read(address)
    const read: Read = async (from, to) => new Uint8Array(await file.slice(from, to).arrayBuffer())
    return { size: file.size, first: await read(0, stretch), read }
  }
  const { status, size, bytes } = await readPart(address, 0, stretch)
  if (status !== 200 && status !== 206) throw notThere(status)
  const read: Read = async (from, to) => {
    const part = await readPart(address, from, to)
    if (part.status !== 206) throw notThere(part.status)
    return part.bytes
  }
  return { size, first: bytes, read }
}

const troubles: Record<string, string> = {
  PasswordException: '文件有密码，请下载后查看',
  InvalidPDFException: '文件已损坏，无法显示',
}

/** A worker that is kept, so that the next document opens sooner. */
let worker: PDFWorker | undefined

/** Opens a PDF. Only the parts that the user looks at are loaded. */
export async function openPdf(address: string): Promise<PDFDocumentProxy> {
  const { size, first, read } = await open(address)
  const whole = first.length >= size
  try {
    return await getDocument({
      worker: (worker ??= new PDFWorker()),
      ...(whole ? { data: first } : { range: new Parts(size, first, read) }),
      rangeChunkSize: stretch,
      disableAutoFetch: true,
      disableStream: true,
      BinaryDataFactory: Aids,
      useWorkerFetch: false,
      isEvalSupported: false,
      verbosity: 0,
    }).promise
  } catch (error) {
    const { name } = error as Error
    // For an unknown error the worker is replaced, and the user can try again: the file may have been incomplete.
    if (!troubles[name]) worker = void worker?.destroy()
    throw troubles[name] ? new CallFailure(troubles[name], undefined, true) : error
  }
}

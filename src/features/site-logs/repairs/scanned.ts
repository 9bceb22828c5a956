import { piecesOf } from '@/lib/label'

/** The serial number in a scanned code, which may also contain a suffix in brackets and more lines. */
export const serialOf = (scanned: string): string => piecesOf(scanned)[0] ?? ''

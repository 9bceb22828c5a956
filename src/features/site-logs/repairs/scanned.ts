import { piecesOf } from '@/lib/label'

/** The serial number on a device's label, whose code may hold a suffix in brackets and further lines. */
export const serialOf = (scanned: string): string => piecesOf(scanned)[0] ?? ''

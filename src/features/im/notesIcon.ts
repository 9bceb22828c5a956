import { OGM_URL } from '@/api/env'

/** The icon of notes that are sent as cards, for the test server and the live one. */
const at = (name: string) => {
  const code = import.meta.env?.[name] as string | undefined
  return code ? `${OGM_URL}/thirdpart/file/download?attachCode=${code}` : ''
}
export const notesIcon = { uatIcon: at('VITE_NOTES_ICON_TEST'), prodIcon: at('VITE_NOTES_ICON') }

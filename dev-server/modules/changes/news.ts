import { messages, tell } from '../notices/messages'

/** What a message about a change of a price is about: each opens the page for that. */
export const TOLD = {
  /** The maker's change. */
  given: 62001,
  /** An application that waits for the provider. */
  toCheck: 62002,
  /** One's own application. */
  asked: 62003,
} as const

/** Reaches the phones of who looks at it just now, too. */
export const announce = (
  accounts: string | string[],
  about: keyof typeof TOLD,
  changeNo: string,
  title: string,
  content: string,
): void =>
  tell(accounts, {
    title,
    content,
    scene: TOLD[about],
    extCode: changeNo,
    push: { noticeType: 24, changeNo },
  })

/** What seeds have told long ago. */
export function readAll(): void {
  const scenes: number[] = Object.values(TOLD)
  for (const message of messages.filter(({ scene }) => scenes.includes(scene))) message.readFlag = '1'
}

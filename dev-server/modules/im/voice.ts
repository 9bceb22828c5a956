import type { StoredMessage } from './model'

/** Nothing here understands speech: it takes seconds of talking for so many words of a site's everyday life. */
const SAID = '我到现场了，机柜门打不开，麻烦联系一下物业拿钥匙，顺便问问今天能不能断电。'

export function heardIn({ attachment }: StoredMessage): string {
  const seconds = Math.round((attachment?.duration ?? 0) / 1000)
  return seconds ? SAID.slice(0, Math.max(4, seconds * 4)) : ''
}

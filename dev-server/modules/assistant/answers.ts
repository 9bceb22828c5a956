import type { Cards } from '../../../src/api/records/card'
import { cardOf, cusMsgType } from '../../../src/lib/im/message'
import { date } from '../../../src/lib/date'
import { kindsOf, type User } from '../../who'
import { maySee, messages } from '../im/model'
import { notices } from '../notices'
import { GUIDES } from './guides'
import { escaped } from '../../html'

/** The assistant answers only from the maker's texts: his notices and his handbook. */

export interface Found {
  /** As HTML. */
  content: string
  /** The source of the answer; `article` can be opened in the app. */
  source?: { title: string; article?: string }
  files: { name: string; code: string }[]
}

interface Source {
  title: string
  asked?: string
  /** The source as a text. */
  from: string
  lines: string[]
  article?: string
  files: Found['files']
}

const plain = (html: string) =>
  html
    .replace(/<(style|table)[^]*?<\/\1>/g, '')
    .split(/<\/(?:p|li|h\d)>/)
    .map((line) => line.replace(/<[^>]*>/g, '').trim())
    .filter(Boolean)

/** Without a user, only the texts that everybody may read. */
function sourcesFor(user?: User): Source[] {
  const mine = user ? kindsOf(user) : []
  const told = notices
    .filter(({ kinds }) => !kinds.length || kinds.some((kind) => mine.includes(kind)))
    .map(({ theme, publishTime, content, attachmentUrl }) => ({
      title: theme,
      from: `公告《${theme}》，${date(publishTime, 'yyyy年M月d日')}`,
      lines: plain(content),
      files: attachmentUrl.map(({ fileName, fileId }) => ({ name: fileName, code: fileId! })),
    }))
  const written = GUIDES.map(({ id, title, asked, text }) => ({
    title,
    asked,
    lines: text,
    article: id,
    files: [],
    from: `服务手册《${title}》`,
  }))
  return [...written, ...told]
}

/** Words that occur in any question, and so say nothing about its topic. */
const EMPTY =
  /不能|不了|没有|没|不|怎么|如何|什么时候|什么|哪里|多少|多久|可以|请问|一下|吗|呢|的|了|是|我|要|在|有|办|？|\?|，|。|\s/g

/** Chinese has no spaces between words, so pairs of neighbouring characters are compared instead. */
function pairsOf(question: string): string[] {
  const signs = question.replace(EMPTY, '|')
  return [...signs].flatMap((sign, index) => {
    const next = signs[index + 1]
    return sign !== '|' && next && next !== '|' ? sign + next : []
  })
}
const hits = (pairs: string[], text: string) => new Set(pairs.filter((pair) => text.includes(pair))).size

const asHtml = (lines: string[]) => lines.map((line) => `<p>${escaped(line)}</p>`).join('')

const NOTHING = [
  '没有在公告和服务手册中找到相关内容。',
  '您可以换个说法再问，或联系项目经理、拨打服务热线 400-000-8351。',
]

/** Finds the lines that answer a question, and their source. */
function lookUp(question: string, user?: User): { lines: string[]; source?: Source } {
  const pairs = pairsOf(question)
  const [best] = sourcesFor(user)
    .map((source) => {
      const topic = `${source.title}，${source.asked ?? ''}`
      const text = source.lines.join()
      // The topic counts double.
      const score = 2 * hits(pairs, topic) + hits(pairs, text)
      return { source, score, found: hits(pairs, topic + text) }
    })
    .sort((a, b) => b.score - a.score)
  // With too few pairs in common, the text is about something else.
  if (!best?.found || best.found < 0.6 * new Set(pairs).size) return { lines: NOTHING }
  const { source } = best
  const fitting = source.lines.filter((line) => hits(pairs, line))
  return { lines: (fitting.length > 1 ? fitting : source.lines).slice(0, 4), source }
}

export function answerTo(question: string, user: User): Found {
  const { lines, source } = lookUp(question, user)
  return {
    content: asHtml(lines),
    source: source && { title: source.from, article: source.article },
    files: source?.files ?? [],
  }
}

/** The same for a chat. In a team everybody reads the answer, so there the user is left out. */
export function wordsOn(question: string, user?: User): string {
  const { lines, source } = lookUp(question, user)
  return [...lines, ...(source ? [`来源：${source.from}`] : [])].join('\n')
}

/** Summarises a merged record of a chat for a user who has received it. */
export function sumUp(messageIds: string[], chatTitle: string, user: User): Found {
  const record = messages
    .all()
    .filter((one) => !!user.imAccount && maySee(user.imAccount, one))
    .map((one) => cardOf<Cards['forwardMsg']>(one))
    .find(
      (card) =>
        // Users' phones write the card, so a record that can't be parsed is skipped.
        card?.type === cusMsgType.forwardMsg &&
        Array.isArray(card.messageList) &&
        card.messageList.every((one) => !!one && typeof one.messageContent === 'string') &&
        card.messageList.some(({ messageId }) => messageIds.includes(messageId)),
    )
  if (!record) return { content: asHtml(['这份聊天记录无法读取，可能已被撤回。']), files: [] }
  const said = record.messageList.filter(
    ({ messageContent }) => messageContent && !messageContent.startsWith('{'),
  )
  const people = [...new Set(record.messageList.map(({ name }) => name))]
  const longest = [...said].sort((a, b) => b.messageContent.length - a.messageContent.length).slice(0, 3)
  return {
    content: asHtml([
      `共 ${record.messageList.length} 条消息，${people.join('、')}参与。`,
      ...said
        .filter((one) => longest.includes(one))
        .map((one) => `${one.name}：${one.messageContent.slice(0, 80)}`),
    ]),
    source: { title: `${chatTitle || record.messageName}的聊天记录` },
    files: [],
  }
}

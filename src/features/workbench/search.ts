import { reactive } from 'vue'
import { appToolSearch } from '@/api/workbench'
import type { FoundTool } from '@/api/records/workbench'
import { UserRole } from '@/lib/roles'
import { storage } from '@/platform/storage'
import { session } from '@/session'

const HOT = ['工程相机', '每周一考', '服务商城', '带宽计算', '综合布线']
const WEEKLY = HOT[1]
/** Frequent searches. The weekly exam is only for engineers; visitors see it, too, since they may become one. */
export const hotWords = (): string[] =>
  HOT.filter((word) => word !== WEEKLY || ['', UserRole.SERVICE_ENGINEER].includes(session.roleKind))

const PAUSE = 500
const MOST = 10

/** The newest search first, without duplicates. */
const remember = (word: string, words: string[]): string[] =>
  [word, ...words.filter((one) => one !== word)].slice(0, MOST)

/** Searches tools by a text. There is at most one request every half second. */
export function useToolSearch() {
  let waiting: ReturnType<typeof setTimeout> | undefined
  let newest = 0
  const search = reactive({
    keyword: '',
    found: [] as FoundTool[],
    /** The text of the last request, for the message that nothing was found. */
    asked: '',
    history: storage.get('LOCALSEARCHHISTORY') ?? [],
    ask: () => void (waiting ??= setTimeout(look, PAUSE)),
    /** Stores a search that has led to a tool. */
    used: () => search.keyword.trim() && keep(remember(search.keyword, search.history)),
    forget: (word: string) => keep(search.history.filter((one) => one !== word)),
    end: () => clearTimeout(waiting),
  })

  async function look() {
    waiting = undefined
    const mine = ++newest
    const keyword = search.keyword.trim()
    const answer = await appToolSearch({ keyword, roleId: session.roleCode }).catch(() => undefined)
    if (mine !== newest || !answer?.ok) return
    search.found = answer.data ?? []
    search.asked = keyword
  }
  function keep(words: string[]) {
    search.history = words
    storage.set('LOCALSEARCHHISTORY', words)
  }
  return search
}

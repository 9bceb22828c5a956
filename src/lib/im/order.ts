/** The fields of a conversation that decide its position. */
interface Placed {
  stickTop: boolean
  createTime: number
  updateTime: number
  lastMessage?: { messageRefer?: { createTime: number } } | null | ''
}

const timeOf = ({ lastMessage }: Placed) => (lastMessage && lastMessage.messageRefer?.createTime) || 0
const pinned = (a: Placed, b: Placed) => Number(b.stickTop) - Number(a.stickTop)

/** Sorts the conversations that have messages: pinned ones first, then by the newest message. */
export const sortOfSessions = <T extends Placed>(list: readonly T[]): T[] =>
  list
    .filter(({ lastMessage }) => !!lastMessage && Object.keys(lastMessage).length > 0)
    .sort((a, b) => pinned(a, b) || (a.stickTop ? b.updateTime - a.updateTime : timeOf(b) - timeOf(a)))

/** Sorts all conversations of a project, also empty ones: its inner group comes right after the pinned ones. */
export const projectSortOfSessions = <T extends Placed & { innerProjectMark?: boolean }>(list: T[]): T[] =>
  list.sort((a, b) => {
    const marked = Number(!!b.innerProjectMark) - Number(!!a.innerProjectMark)
    if (pinned(a, b) || marked) return pinned(a, b) || marked
    if (a.stickTop) return b.updateTime - a.updateTime
    return timeOf(a) && timeOf(b) ? timeOf(b) - timeOf(a) : b.createTime - a.createTime
  })

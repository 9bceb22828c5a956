/*
 * Stores users' complaints and takes them from draft to submission. `insertInformation` checks the
 * text and files, then creates a complaint or updates a draft, and `submit` moves it to "waiting"
 * and starts its history. The other handlers read only what belongs to the asking user. `note` and
 * `addComplaint` are exported, so other modules can add history entries and complaints by the same
 * rules.
 */
import { getKeywordList, getOperation, insertInformation, myQuestion } from '../../../src/api/content'
import type {
  Complaint,
  ComplaintReply,
  ComplaintRow,
  Handling,
  ProblemType,
} from '../../../src/api/records/complaint'
import type { ContentFile } from '../../../src/api/records/content'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { collection, newId } from '../../store'
import type { User } from '../../who'
import { filesIn } from './comments'

/** A complaint to the maker. Only its author and the maker can read it, not the author's administrator. */
export interface StoredComplaint {
  id: string
  userId: string
  problemType: ProblemType
  keywords: string
  text: string
  pictures: ContentFile[]
  /** "0" draft, "1" waiting, "2" in progress, "3" passed on, "4" finished. */
  state: '0' | '1' | '2' | '3' | '4'
  time: number
  /**
   * Not set for a draft; `complaintFor` then shows the time of creation instead.
   */
  submitted?: number
  replies: ComplaintReply[]
  handling: Handling[]
}
export const complaints = collection<StoredComplaint>('complaints')

/**
 * The index is the state's number, so the order must match `state`: "2" gives the third name.
 */
const STATES = ['草稿', '待处理', '处理中', '需求移交', '已完成']

/** The keywords for each type of complaint. */
const KEYWORDS: Record<string, string[]> = {
  0: ['应用闪退', '操作不便', '数据有误', '功能建议'],
  1: ['服务态度', '违规收费', '延误派单', '安全隐患', '资料泄露'],
}

// The ids join type and position: the second keyword of type 1 is "12". An unknown type gives an
// empty list, and `hasOwn` keeps inherited names such as "toString" out.
on(getKeywordList, ({ data }) =>
  (Object.hasOwn(KEYWORDS, data.problemType) ? KEYWORDS[data.problemType]! : []).map(
    (keywordName, index) => ({
      id: `${data.problemType}${index + 1}`,
      keywordName,
    }),
  ),
)

/** Adds an entry to the complaint's history, the newest first. */
export const note = (complaint: StoredComplaint, dateContent: string): void =>
  void (complaint.handling = [{ dateContent, updateTime: date(now()) }, ...complaint.handling])

export function submit(complaint: StoredComplaint): void {
  Object.assign(complaint, { state: '1', submitted: now() })
  note(complaint, '您已提交反馈，等待受理')
}

on(
  insertInformation,
  ({ data, user }) => {
    const text = data.informationText.trim()
    // Measured after trimming; exactly 10 and exactly 100 characters are accepted.
    if (text.length < 10 || text.length > 100) refuse('反馈描述要在10~100字符之间')
    const { id, problemType, keywords, acticleState } = data
    // Built completely before the draft is touched, so a refused file leaves the draft as it was.
    // Keywords that were not sent are left out, or they would overwrite the saved ones with
    // undefined.
    const written = {
      text,
      problemType,
      pictures: filesIn(data.problemCode, user),
      ...(keywords !== undefined && { keywords }),
    }
    const known = id ? complaints.get(id) : undefined
    // A missing draft and another user's draft get the same answer. This comes before the check of
    // the state, which would otherwise tell a stranger that the complaint exists.
    if (id && known?.userId !== user.id) refuse('草稿不存在或已删除')
    if (known && known.state !== '0') refuse('该反馈已提交，不能再修改')
    // Saving a draft again does not change its `time`, so it keeps its place in `myQuestion`.
    const complaint = known
      ? Object.assign(known, written)
      : addComplaint(user, { ...written, keywords: keywords ?? '' })
    if (acticleState === '1') submit(complaint)
  },
  {
    stores: { problemCode: 'jsonList' },
  },
)

type Written = Pick<StoredComplaint, 'text' | 'problemType' | 'keywords'> & Partial<StoredComplaint>
/**
 * What the caller passes comes last and replaces the defaults, including `state` and `time`.
 */
export const addComplaint = (user: User, written: Written): StoredComplaint =>
  complaints.add({
    id: `FK${newId().slice(-10)}`,
    userId: user.id,
    pictures: [],
    state: '0',
    time: now(),
    replies: [],
    handling: [],
    ...written,
  })

const rowOf = ({ id, text, time, state }: StoredComplaint): ComplaintRow => ({
  informationNo: id,
  informationText: text,
  createTime: date(time),
  statusName: STATES[Number(state)]!,
  acticleState: state,
})

on(myQuestion, ({ data, user }) => {
  const found = complaints
    .filter((one) => one.userId === user.id && one.problemType === String(data.problemType))
    .sort((a, b) => b.time - a.time)
  const { list, total } = page(found, data)
  return { list: list.map(rowOf), total }
})

/**
 * Answers undefined for a number that is no complaint, so the caller can tell this from another
 * user's complaint, which is refused.
 */
export function complaintFor(user: User, number: string): Complaint | undefined {
  const one = complaints.get(number)
  if (!one) return undefined
  if (one.userId !== user.id) refuse('该反馈不存在')
  return {
    ...rowOf(one),
    id: one.id,
    problemType: one.problemType,
    keywords: one.keywords,
    submitTime: date(one.submitted ?? one.time),
    problemCode: JSON.stringify(one.pictures),
    replyDTOList: one.replies,
  }
}

on(getOperation, ({ data, user }) => {
  const one = complaints.get(data.informationNo)
  return one?.userId === user.id ? one.handling : []
})

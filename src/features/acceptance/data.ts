import { computed, reactive } from 'vue'
import { getImgFieldsCeph } from '@/api/attachments'
import { getFeedBackVersion, getUploadInfo, uploadInfo } from '@/api/acceptance'
import type {
  AcceptanceData,
  AcceptanceItem,
  AcceptanceVersions,
  NewAcceptance,
} from '@/api/records/acceptance'
import type { FormFile } from '@/api/records/form'
import { noNetwork } from '@/api/request'
import { fileUpload } from '@/api/files'
import { filesTo, picturesTo, sendFiles, type OwnFile } from '@/features/media'
import { messageOf } from '@/lib/load'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { orCached, useLoadOrCached } from '@/session/cache'
import { LOOK_FIRST, useShared } from '@/session/shared'

/** What the user submits for one item. */
interface Entry {
  name: string
  files: OwnFile[]
  words: string
}
/** The entries by the ids of their items. */
type Entries = Record<string, Entry>

/** The id of the entry that holds the free attachments, which belong to no item. */
export const FREE = 'free'

type Stored = AcceptanceData & AcceptanceVersions

export const sendPicture = picturesTo(fileUpload)
export const sendFile = filesTo(fileUpload)

const isOlder = (seen: AcceptanceVersions, now: AcceptanceVersions) =>
  seen.templateVersion < now.templateVersion || seen.fileVersion < now.fileVersion

const fileOf = (attachCode: string, name: string, url: string): OwnFile => ({
  attachCode,
  name,
  url,
  thumb: getImgFieldsCeph(attachCode, false, 240, 240).thumbUrl,
})

function entriesIn({ list, feedbackDocFileVO }: Stored): Entries {
  const free = feedbackDocFileVO?.feedbackDicFileInfoVO?.fileUrls ?? []
  return {
    ...Object.fromEntries(
      list.map(({ id, feedbackTemplateType: name, fileUrls = [], description }) => [
        id,
        {
          name,
          files: fileUrls.map(({ attachCode, fileName, url }) => fileOf(attachCode, fileName, url)),
          words: description ?? '',
        },
      ]),
    ),
    [FREE]: {
      name: '附件',
      files: free.map(({ fileId, fileName }) => fileOf(fileId, fileName, getImgFieldsCeph(fileId).url)),
      words: '',
    },
  }
}

interface Codes {
  orderCode: string
  workOrderCode?: string
}

const seenAs = (orderCode: string) => `acceptanceData ${orderCode}`

async function ask(codes: Codes, quiet = false) {
  // The versions are requested first: otherwise a save between the two requests would count as already loaded.
  const versions = await getFeedBackVersion({ orderCode: codes.orderCode }, { quiet })
  if (!versions.ok) return versions as never
  const reply = await getUploadInfo(codes, { quiet })
  return { ...reply, data: { ...reply.data, ...versions.data } }
}

/** Prefetches the acceptance data for a site without a signal. What is filled in there stays in its draft. */
export const fetchAcceptance = (codes: Codes) =>
  orCached(
    seenAs(codes.orderCode),
    () => ask(codes, true),
    () => false,
  )

/** An order's acceptance data, to read, change and save. */
export function useAcceptance(codes: Codes) {
  const { orderCode } = codes
  const data = useLoadOrCached<Stored>(
    () => seenAs(orderCode),
    () => ask(codes),
  )
  /** The entries as the server has them. A page that can't be edited shows only these. */
  const stored = computed<Entries>(() => (data.data ? entriesIn(data.data) : {}))

  const form = useShared<Entries>('acceptanceItems', orderCode, () => data.data && stored.value, {
    both: (owner, field, theirs) =>
      field === 'words' ? `${(owner as Entry).name}：同事填的是“${theirs as string}”` : undefined,
    // Changes of an item that the maker has deleted are kept, in case the item comes back.
    kept() {},
  })

  const storedOf = (id: string): FormFile[] => stored.value[id]?.files ?? []
  const filesOf = (id: string): FormFile[] => form.content?.[id]?.files ?? []
  /** Stores the files of an item after a form field has changed them. */
  function setFiles(id: string, files: FormFile[]): void {
    form.content[id]!.files = files
    void renew()
  }
  const wordsOf = ({ id }: AcceptanceItem): string => form.content?.[id]?.words ?? ''
  const setWords = ({ id }: AcceptanceItem, words: string) => void (form.content[id]!.words = words)

  /** The names of the required items that are still missing. */
  const missing = computed(() =>
    (data.data?.list ?? [])
      .filter((item) => item.required === '0')
      .filter((item) =>
        Number(item.contentType) === 2 && Number(item.isElectronic) !== 1
          ? !wordsOf(item).trim()
          : !filesOf(item.id).length,
      )
      .map(({ feedbackTemplateType }) => feedbackTemplateType),
  )

  /** Reloads if somebody else has changed the data. Answers false if the versions couldn't be checked. */
  async function renew(): Promise<boolean> {
    if (!data.data) return false
    const versions = await getFeedBackVersion({ orderCode }, { quiet: true }).catch(() => undefined)
    if (!versions?.ok) return false
    if (isOlder(data.data, versions.data)) await data.load()
    return !data.error
  }

  const codesOf = (entry?: Entry) =>
    (entry?.files ?? [])
      .map(({ attachCode }) => attachCode)
      .filter(Boolean)
      .join(',')

  function whole(given: Entries): NewAcceptance {
    const { list, templateVersion, fileVersion } = data.data!
    return {
      feedBackList: list.map((item) => ({
        id: item.id,
        orderCode: item.orderCode,
        feedbackTemplateId: item.feedbackTemplateId,
        fileId: codesOf(given[item.id]),
        description: given[item.id]?.words ?? '',
      })),
      files: { fileId: codesOf(given[FREE]), orderCode },
      templateVersion,
      fileVersion,
    }
  }

  const files = (free: boolean) =>
    Object.entries(form.content).flatMap(([id, entry]) => ((id === FREE) === free ? entry.files : []))

  /** Saves all changes, merged with those of others. If it fails, the user has already read why. */
  async function save(): Promise<boolean> {
    const sent = [await sendFiles(files(false), sendPicture), await sendFiles(files(true), sendFile)]
    if (sent.includes(false)) return false
    const trouble = await withLoading('加载中', send)
    if (trouble !== undefined) showOnlyText(trouble || '保存成功')
    return trouble === ''
  }

  /** Answers the reason of a failure, "" after a success, and undefined if the user has already read the reason. */
  async function send(): Promise<string | undefined> {
    for (let tries = 0; tries < 5; tries++) {
      if (!(await renew())) return data.error || noNetwork
      const { templateVersion, fileVersion } = data.data!
      const unanswered = (error: unknown) => ({
        ok: false,
        code: undefined,
        message: messageOf(error, noNetwork),
      })
      const reply = await form
        .send((given, options) => {
          for (const id of Object.keys(given)) if (!stored.value[id]) delete given[id]
          return uploadInfo(whole(given), { ...options, quiet: true })
        })
        .catch(unanswered)
      if (reply.code === LOOK_FIRST) return
      if (reply.ok) {
        await data.load()
        return ''
      }
      // Somebody else saved first: his changes are loaded and merged before the next attempt.
      await renew()
      if (!isOlder({ templateVersion, fileVersion }, data.data!)) return reply.message || '保存失败'
    }
    return '验收资料正在被他人修改，请稍后重试'
  }

  return reactive({ data, storedOf, filesOf, setFiles, wordsOf, setWords, missing, renew, save })
}

export type Acceptance = ReturnType<typeof useAcceptance>

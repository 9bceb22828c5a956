import { computed, reactive } from 'vue'
import { getImgFieldsCeph } from '@/api/attachments'
import { getFeedBackVersion, getUploadInfo, uploadInfo } from '@/api/acceptance'
import type { AcceptanceData, AcceptanceItem, AcceptanceVersions } from '@/api/records/acceptance'
import type { FormFile } from '@/api/records/form'
import { noNetwork } from '@/api/request'
import { fileUpload } from '@/api/files'
import { dropFile, filesTo, picturesTo, sendFiles, type OwnFile } from '@/features/media'
import { messageOf, useLoad } from '@/lib/load'
import { during, showOnlyText } from '@/platform/feedback'
import { useDraft } from '@/session'

/**
 * What the user has changed and not saved yet, by the items' ids. It lies over whatever the server has, so that
 * colleagues' files stay; the phone keeps it until it was saved.
 */
interface Changes {
  added: Record<string, OwnFile[]>
  /** Codes. */
  removed: Record<string, string[]>
  words: Record<string, string>
}

/** Stands among the items for the files that belong to none. */
export const FREE = 'free'

type Stored = AcceptanceData & AcceptanceVersions

export const sendPicture = picturesTo(fileUpload)
export const sendFile = filesTo(fileUpload)

function keep<T>(all: Record<string, T[]>, id: string, list: T[]): void {
  if (list.length) all[id] = list
  else delete all[id]
}

const isOlder = (seen: AcceptanceVersions, now: AcceptanceVersions) =>
  seen.templateVersion < now.templateVersion || seen.fileVersion < now.fileVersion

/** An order's acceptance data, to read, change and save. */
export function useAcceptance(codes: { orderCode: string; workOrderCode?: string }) {
  const { orderCode } = codes
  const draft = useDraft<Changes>('acceptance', orderCode, { added: {}, removed: {}, words: {} })
  const changes = draft.content

  const data = useLoad<Stored>(async () => {
    // Were they asked for last, a save in between would count as seen.
    const versions = await getFeedBackVersion({ orderCode })
    if (!versions.ok) return versions as never
    const reply = await getUploadInfo(codes)
    return { ...reply, data: { ...reply.data, ...versions.data } }
  })

  /** The same file stays the same thing, however often it is loaded. */
  const known = new Map<string, OwnFile>()
  function fileOf(attachCode: string, name: string, url: string): OwnFile {
    const thumb = getImgFieldsCeph(attachCode, false, 240, 240).thumbUrl
    const file = known.get(attachCode) ?? { attachCode, name, url, thumb }
    known.set(attachCode, file)
    return file
  }
  /** What stands on the server, which is all that counts where nothing can be changed any more. */
  function storedOf(id: string): FormFile[] {
    if (id !== FREE) {
      const files = data.data?.list.find((item) => item.id === id)?.fileUrls ?? []
      return files.map(({ attachCode, fileName, url }) => fileOf(attachCode, fileName, url))
    }
    const free = data.data?.feedbackDocFileVO?.feedbackDicFileInfoVO?.fileUrls ?? []
    return free.map(({ fileId, fileName }) => fileOf(fileId, fileName, getImgFieldsCeph(fileId).url))
  }

  function filesOf(id: string): FormFile[] {
    const stored = storedOf(id)
    const has = (code: string) => !!code && stored.some(({ attachCode }) => attachCode === code)
    return [
      ...stored.filter(({ attachCode }) => !changes.removed[id]?.includes(attachCode)),
      // An earlier save may have arrived though its answer didn't.
      ...(changes.added[id] ?? []).filter(({ attachCode }) => !has(attachCode)),
    ]
  }

  /** Takes over an item's files as a field has changed them. */
  function setFiles(id: string, files: FormFile[]): void {
    const codes = new Set(files.map(({ attachCode }) => attachCode))
    const isStored = ({ attachCode }: FormFile) => storedOf(id).some((one) => one.attachCode === attachCode)
    const gone = filesOf(id).filter(({ attachCode }) => attachCode && !codes.has(attachCode))
    const removed = new Set([...(changes.removed[id] ?? []), ...gone.map(({ attachCode }) => attachCode)])
    keep(changes.removed, id, [...removed])
    keep(
      changes.added,
      id,
      files.filter((file) => !file.attachCode || !isStored(file)),
    )
    void renew()
  }

  const wordsOf = (item: AcceptanceItem): string => changes.words[item.id] ?? item.description ?? ''
  const setWords = (item: AcceptanceItem, words: string) => void (changes.words[item.id] = words)

  /** What can't be left out and isn't there, by name. */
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

  /** Loads anew what somebody else has changed. Answers false where nobody knows whether he did. */
  async function renew(): Promise<boolean> {
    if (!data.data) return false
    const versions = await getFeedBackVersion({ orderCode }, { quiet: true }).catch(() => undefined)
    if (!versions?.ok) return false
    if (isOlder(data.data, versions.data)) await data.load()
    return !data.error
  }

  const codesOf = (id: string) =>
    filesOf(id)
      .map(({ attachCode }) => attachCode)
      .filter(Boolean)
      .join(',')

  const whole = () => ({
    feedBackList: data.data!.list.map((item) => ({
      id: item.id,
      orderCode: item.orderCode,
      feedbackTemplateId: item.feedbackTemplateId,
      fileId: codesOf(item.id),
      description: wordsOf(item),
    })),
    files: { fileId: codesOf(FREE), orderCode },
    templateVersion: data.data!.templateVersion,
    fileVersion: data.data!.fileVersion,
  })

  const waiting = (free: boolean) =>
    Object.entries(changes.added).flatMap(([id, files]) => ((id === FREE) === free ? files : []))

  /** Saves all changes, over whatever others have saved meanwhile. The user has read what failed. */
  async function save(): Promise<boolean> {
    const sent = [await sendFiles(waiting(false), sendPicture), await sendFiles(waiting(true), sendFile)]
    if (sent.includes(false)) return false
    const trouble = await during('加载中', send)
    showOnlyText(trouble || '保存成功')
    return !trouble
  }

  /** Answers why it failed. */
  async function send(): Promise<string> {
    for (let tries = 0; tries < 5; tries++) {
      if (!(await renew())) return data.error || noNetwork
      const { templateVersion, fileVersion } = data.data!
      const unanswered = (error: unknown) => ({ ok: false, message: messageOf(error, noNetwork) })
      const reply = await uploadInfo(whole(), { quiet: true }).catch(unanswered)
      if (reply.ok) return forget()
      // Somebody was quicker: his changes come first, then these lie over them.
      await renew()
      if (!isOlder({ templateVersion, fileVersion }, data.data!)) return reply.message || '保存失败'
    }
    return '验收资料正在被他人修改，请稍后重试'
  }

  async function forget() {
    const ids = [FREE, ...data.data!.list.map(({ id }) => id)]
    await data.load()
    // As long as the new state isn't here, the changes show what was saved.
    if (data.error) return ''
    // What was meant for an item that the maker has taken away stays, in case that it comes back.
    for (const id of ids) {
      changes.added[id]?.forEach(dropFile)
      for (const part of [changes.added, changes.removed, changes.words]) delete part[id]
    }
    return ''
  }

  return reactive({ data, storedOf, filesOf, setFiles, wordsOf, setWords, missing, renew, save })
}

export type Acceptance = ReturnType<typeof useAcceptance>

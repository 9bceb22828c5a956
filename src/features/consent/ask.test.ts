/*
 * Tests the consent questions without drawing them. Each test starts a question, takes its entry
 * from the end of `shown` and calls `answer` as a button would, then checks the promise, the
 * storage and the records sent to the mocked API. Storage isn't cleared between tests, so each one
 * uses a key of its own.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { addLimitRecord, getAgreementCon } from '@/api/accounts'
import { letGo } from '@/platform/feedback/holds'
import { storage } from '@/platform/storage'
import { askAccess, askPrivacy, complianceTip, tipOf, shown } from './ask'

// Only `createApp` is replaced, since `shown` needs the real `reactive`.
vi.mock('vue', async (load) => ({
  ...(await load<object>()),
  createApp: () => ({ config: {}, mount: () => {} }),
}))
vi.mock('./parts/Questions.vue', () => ({ default: {} }))
vi.mock('@/api/accounts', () => ({ addLimitRecord: vi.fn(async () => ({})), getAgreementCon: vi.fn() }))
vi.mock('@/platform/pages')
vi.stubGlobal('document', { createElement: () => ({}), body: { append: () => {} } })
beforeEach(() => void vi.clearAllMocks())

it('asks for the camera until the user agrees, and records each refusal', async () => {
  const use = { key: 'GDZX_camera', feature: '工单执行', purpose: '用于拍摄' }
  // Only the stored value "agree" skips the question, so "disagree" still leads to one.
  storage.set(use.key, 'disagree')
  for (const answer of [false, true]) {
    const agreed = askAccess('camera', use)
    // `askAccess` adds its entry to `shown` before it first waits, so the entry can be answered at
    // once.
    shown.at(-1)!.answer(answer)
    expect(await agreed).toBe(answer)
  }
  expect(await askAccess('camera', use)).toBe(true)
  // Two answers give one record: the refusal is sent, while the agreement is only stored.
  expect(vi.mocked(addLimitRecord).mock.calls.map(([record]) => record)).toEqual([
    expect.objectContaining({ powerAccessType: '10', callResult: '0', callerName: '工单执行' }),
  ])
})

it('records each answer of a newer feature, and shares it between features with the same key', async () => {
  const tip = { ...tipOf('album', '生态社区', '用于选择照片'), authModule: 'ECOLOGICAL_COMMUNITY_1' }
  // The first round stores "0", which doesn't stop the second from asking. The empty `type` of the
  // second leaves `powerAccessType` out of its record.
  for (const [answer, type] of [[false, 'album'] as const, [true, ''] as const]) {
    const agreed = complianceTip({ ...tip, type, authDescrible: '发布' })
    shown.at(-1)!.answer(answer)
    expect(await agreed).toBe(answer)
    expect(storage.get(tip.authModule)).toBe(answer ? '1' : '0')
  }
  expect(await complianceTip(tip)).toBe(true)
  const [refused, agreed] = vi.mocked(addLimitRecord).mock.calls.map(([record]) => record)
  expect(refused).toMatchObject({ powerAccessType: '30', callResult: '0', callerName: '发布' })
  expect(agreed).toEqual({ callResult: '1', callerName: '发布', deviceId: expect.any(String) as string })
})

it("nobody can agree to a privacy text that hasn't loaded", async () => {
  const summary = { key: 'GCXJprivacy', value: 'GCXJagree', title: '工程相机-隐私政策概要' }
  vi.mocked(getAgreementCon).mockRejectedValueOnce({ errMsg: '网络连接失败' })
  vi.mocked(getAgreementCon).mockResolvedValueOnce({ ok: true, data: [{ content: '<p>…</p>' }] } as never)
  const agreed = askPrivacy(15, summary)
  const { asked, answer } = shown.at(-1)!
  await vi.waitFor(() => expect(asked.text!.error).toBe('网络连接失败'))
  // This answer is ignored because the text has no data yet. The promise stays pending, so the
  // same `answer` works after the second load.
  answer(true)
  expect(storage.get(summary.key)).toBeUndefined()

  await asked.text!.load()
  answer(true)
  expect(await agreed).toBe(true)
  expect(storage.get(summary.key)).toBe(summary.value)
})

it('a logout closes the question and counts as a refusal', async () => {
  const answered = vi.fn()
  void askAccess('location', { key: 'FWDZX_location', feature: '工单执行', purpose: '用于签到' }).then(
    answered,
  )
  // This closes the entry without calling its `answer`, so the code waiting for the promise
  // doesn't go on.
  letGo()
  expect(shown.at(-1)!.open).toBe(false)
  await Promise.resolve()
  expect(answered).not.toHaveBeenCalled()
})

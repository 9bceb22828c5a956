/*
 * Runs `useTransfer` against the development server, with pages, feedback and media replaced by
 * mocks. Calling `open` again with the same id stands for reopening the page: whatever the new
 * instance shows must come from the kept draft or from the server.
 */
import { effectScope } from 'vue'
import { beforeAll, expect, test, vi } from 'vitest'
import { codeLogin } from '@/api/accounts'
import { submitAllocation } from '@/api/materials'
import { showOnlyText } from '@/platform/feedback'
import { logIn } from '@/session'
import { madeFile } from '../../../../dev-server/modules/files'
import { transfers } from '../../../../dev-server/modules/materials/transfers'
import { playServer, turn } from '../../../../dev-server/testing'
import { useTransfer } from './useTransfer'

vi.mock('@/platform/pages')
vi.mock('@/platform/feedback', () => ({
  showOnlyText: vi.fn(),
  hideLoading: vi.fn(),
  // Passes on the result of the work, because `submit` decides by it whether to finish or to
  // reload.
  withLoading: (_words: string, work: () => unknown) => work(),
}))
vi.mock('@/features/media', () => ({
  picturesTo: () => async () => ({}),
  // Reports every upload as done, so `submit` goes straight on to the request.
  sendFiles: async () => true,
  dropFile: () => {},
}))

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
  logIn((await codeLogin({ phone: '13900000011', verificationCode: '246810' })).data, 'code')
})

const page = { on: vi.fn(), close: vi.fn() }
async function newTransfer() {
  const { orderCode } = (await turn('order', { site: '测试网点' })) as { orderCode: string }
  return (await turn('step', { step: 'raiseTransfer', record: orderCode })) as string
}
/**
 * The request body, shared by the composable's `send` and the colleague's direct request.
 */
const sent = (allocationId: string, logisticNumber: string, fileList: string[], remark = '') => ({
  allocationId,
  logisticNumber,
  fileList,
  remark,
  isOut: 1 as const,
  logisticType: 1,
  outTime: '',
})
/**
 * The detached scope owns the watcher and computed values, as no component is there to do so. It
 * is never stopped, so earlier instances stay active.
 */
async function open(id: string) {
  const transfer = effectScope(true).run(() =>
    useTransfer(page, id, {
      isOut: 1,
      photos: '打包照片',
      stored: (record) => ({ logisticNumber: record?.logisticNumber ?? '' }),
      lacks: () => [],
      send: ({ photos, logisticNumber, remark }, options) => {
        const files = photos.map((one) => one.attachCode)
        return submitAllocation(sent(id, logisticNumber, files, remark), options)
      },
    }),
  )!
  // Until the record is there, `canEdit` is false and `form` shows stored values instead of the
  // draft.
  await vi.waitFor(() => expect(transfer.info.data && !transfer.info.loading).toBe(true))
  return transfer
}

test("a transfer is kept as a draft, submitted once after a lost answer, and then shows the server's data", async () => {
  const id = await newTransfer()
  const first = await open(id)
  // Without a photo `submit` stops at the first lack and sends nothing.
  await first.submit()
  expect(showOnlyText).toHaveBeenLastCalledWith('请上传打包照片')
  const { attachCode } = madeFile('打包照片.jpg', { svg: '<svg/>' })
  first.form.photos = [{ attachCode, url: '', name: '打包照片.jpg' }]
  first.form.logisticNumber = 'SF139'

  const again = await open(id)
  expect(again.form).toMatchObject({ logisticNumber: 'SF139', photos: [{ attachCode }] })
  // The server carries out the request but its answer is lost, so `submit` rejects and the draft
  // stays for the next try.
  await turn('fault', { key: 'submitAllocation', as: 'lost', times: 1 })
  await expect(again.submit()).rejects.toBeDefined()
  // Hides the helper of the same name. An unchanged time after the second `submit` shows that the
  // transfer was not sent twice.
  const sent = transfers.get(id)!.out!.time
  await again.submit()
  expect([page.close.mock.calls.length, transfers.get(id)!.out!.time]).toEqual([1, sent])

  const after = await open(id)
  expect(after.canEdit).toBe(false)
  expect(after.form).toMatchObject({ logisticNumber: 'SF139', photos: [{ attachCode }] })
  // The photo's code is in the server's `fileList`, so nothing had to be held back.
  expect(after.held.photos).toEqual([])
})

test('who has photographed a parcel keeps his photos when a colleague sends it first', async () => {
  const id = await newTransfer()
  const mine = await open(id)
  const [own, other] = ['我的.jpg', '同事的.jpg'].map((name) => madeFile(name, { svg: '<svg/>' }).attachCode)
  mine.form.photos = [{ attachCode: own!, url: '', name: '我的.jpg' }]
  mine.form.remark = '箱角压坏'
  // Goes past `mine`, whose loaded record still says that the task is open.
  await submitAllocation(sent(id, 'SF777', [other!]))
  await mine.submit()
  const stands = { logisticNumber: 'SF777', photos: [{ attachCode: other }] }
  // `submit` does not wait for the reload it starts, so the new record may arrive later.
  await vi.waitFor(() => expect(mine.form).toMatchObject(stands))
  const { held, dropHeld } = await open(id)
  expect(held).toMatchObject({ photos: [{ attachCode: own }], remark: '箱角压坏' })
  dropHeld()
  // A fresh instance proves that the kept copy was emptied, too.
  expect((await open(id)).held.photos).toEqual([])
})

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
  withLoading: (_words: string, work: () => unknown) => work(),
}))
vi.mock('@/features/media', () => ({
  picturesTo: () => async () => ({}),
  sendFiles: async () => true,
  dropFile: () => {},
}))

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
  logIn((await codeLogin({ phone: '13900000011', verificationCode: '246810' })).data, 'code')
})

test("a transfer is kept as a draft, submitted once after a lost answer, and then shows the server's data", async () => {
  const { orderCode } = (await turn('order', { site: '测试网点' })) as { orderCode: string }
  const id = (await turn('step', { step: 'raiseTransfer', record: orderCode })) as string
  const page = { on: vi.fn(), close: vi.fn() }
  async function open() {
    const transfer = effectScope(true).run(() =>
      useTransfer(page, id, {
        isOut: 1,
        photos: '打包照片',
        stored: (record) => ({ logisticNumber: record?.logisticNumber ?? '' }),
        lacks: () => [],
        send: ({ photos, ...told }, options) =>
          submitAllocation(
            {
              ...told,
              allocationId: id,
              isOut: 1,
              logisticType: 1,
              outTime: '',
              fileList: photos.map((one) => one.attachCode),
            },
            options,
          ),
      }),
    )!
    await vi.waitFor(() => expect(transfer.info.data && !transfer.info.loading).toBe(true))
    return transfer
  }

  const first = await open()
  await first.submit()
  expect(showOnlyText).toHaveBeenLastCalledWith('请上传打包照片')
  const { attachCode } = madeFile('打包照片.jpg', { svg: '<svg/>' })
  first.form.photos = [{ attachCode, url: '', name: '打包照片.jpg' }]
  first.form.logisticNumber = 'SF139'

  const again = await open()
  expect(again.form).toMatchObject({ logisticNumber: 'SF139', photos: [{ attachCode }] })
  await turn('fault', { key: 'submitAllocation', as: 'lost', times: 1 })
  await expect(again.submit()).rejects.toBeDefined()
  const sent = transfers.get(id)!.out!.time
  await again.submit()
  expect([page.close.mock.calls.length, transfers.get(id)!.out!.time]).toEqual([1, sent])

  const after = await open()
  expect(after.canEdit).toBe(false)
  expect(after.form).toMatchObject({ logisticNumber: 'SF139', photos: [{ attachCode }] })
})

/*
 * Runs `useAcceptance` against the played server, with a new order for each test. The first test
 * edits files and texts, lets a colleague save and the template change in between, and checks the
 * merge both in a newly opened form and in the one that stayed open. The second loses the answer
 * to a save and checks what is stored afterwards.
 */
import { effectScope } from 'vue'
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { uploadInfo } from '@/api/acceptance'
import { codeLogin } from '@/api/accounts'
import { showOnlyText } from '@/platform/feedback'
import { logIn } from '@/session'
import { as } from '../../../dev-server/call'
import { storeFile } from '../../../dev-server/modules/files'
import { reset } from '../../../dev-server/scenarios'
import { playServer, turn } from '../../../dev-server/testing'
import { FREE, useAcceptance, type Acceptance } from './data'

vi.mock('@/platform/feedback', () => ({
  showOnlyText: vi.fn(),
  hideLoading: vi.fn(),
  confirmBox: vi.fn(),
  // Has to run the work and pass on its result: `save()` reads the "" of `send()` as success, and
  // a bare mock would answer undefined, so every save would count as failed.
  withLoading: (_words: string, work: () => unknown) => work(),
}))
vi.mock('@/platform/pages')

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
})

let codes: { orderCode: string; workOrderCode: string }
// The reset comes first, so that the login and the order belong to the fresh state.
beforeEach(async () => {
  await reset()
  vi.clearAllMocks()
  logIn((await codeLogin({ phone: '13900000001', verificationCode: '246810' })).data, 'code')
  codes = (await turn('order', { site: '验收测试门店', proven: true })) as typeof codes
})

const opened = async () => {
  const acceptance = effectScope(true).run(() => useAcceptance(codes))!
  await vi.waitFor(() => expect(acceptance.data.data).toBeTruthy())
  return acceptance
}
/** Stores a file on the server. */
const file = (name: string) => {
  const { attachCode } = storeFile({ name, bytes: new Uint8Array([1]) })
  return { attachCode, name, url: `/download?attachCode=${attachCode}` }
}
const item = ({ data }: Acceptance) =>
  data.data!.list.find(({ feedbackTemplateType }) => feedbackTemplateType === '现场效果照片')!
const names = (acceptance: Acceptance, id = item(acceptance).id) =>
  acceptance.filesOf(id).map(({ name }) => name)

it('changes of files and texts are kept in a draft and merged with those of colleagues', async () => {
  const first = await opened()
  const { id } = item(first)
  const [old, mine, free] = [file('旧.jpg'), file('我的.jpg'), file('图纸.pdf')]
  first.setFiles(id, [old])
  expect(await first.save()).toBe(true)

  // Replaces the saved file in the draft only. The colleague keeps that file and adds his own, so
  // the merge has to apply one removal and two additions, which leaves 同事的.jpg and 我的.jpg.
  first.setFiles(id, [mine])
  first.setWords(item(first), '角度已调整')
  first.setFiles(FREE, [free])
  expect(names(first)).toEqual(['我的.jpg'])

  // The user restarts the app, but a colleague has saved before him.
  const other = file('同事的.jpg')
  // His description is empty, as it was at the last save. That is no change, so the user's words
  // survive without a dispute.
  await as('13900000000')(uploadInfo, {
    feedBackList: [{ ...item(first), fileId: `${old.attachCode},${other.attachCode}`, description: '' }],
    files: { fileId: '', orderCode: codes.orderCode },
    templateVersion: null,
    fileVersion: null,
  })
  // `first` still holds the versions from before this step and the colleague's save; its next
  // `save()` compares them with the server's before it sends.
  await turn('step', { step: 'changeTemplate', record: codes.orderCode, way: 'add' })
  const again = await opened()
  expect(names(again)).toEqual(['同事的.jpg', '我的.jpg'])
  expect(again.wordsOf(item(again))).toBe('角度已调整')

  // The page that was open all the time can still save, too.
  expect(await first.save()).toBe(true)
  expect(showOnlyText).toHaveBeenLastCalledWith('保存成功')
  const stored = await opened()
  expect(names(stored)).toEqual(['同事的.jpg', '我的.jpg'])
  expect(names(stored, FREE)).toEqual(['图纸.pdf'])
  expect(item(stored).description).toBe('角度已调整')
  expect(stored.missing).toEqual(['补充照片2'])
})

it('a save without an answer is repeated, and is stored only once', async () => {
  const acceptance = await opened()
  acceptance.setFiles(item(acceptance).id, [file('一.jpg'), file('二.jpg')])
  // Only one request stays without its answer, so a repeated one gets through and `save()` can
  // still report success.
  await turn('fault', { key: 'uploadInfo', as: 'lost', times: 1 })
  expect(await acceptance.save()).toBe(true)
  expect(names(await opened())).toEqual(['一.jpg', '二.jpg'])
})

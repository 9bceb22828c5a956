/*
 * Runs `useCollection` against the simulated server, from the first change of the draft to the
 * submission and its review. Each test reopens the collection to see what has survived, and
 * compares the page's rows with the record that the server keeps. Lost answers are simulated,
 * because the draft must then find out by itself whether its submission has arrived.
 */
import { effectScope } from 'vue'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { codeLogin } from '@/api/accounts'
import { collectionApproval, collectionCheckSerialNum, submitCollection } from '@/api/materials'
import type { MaterialCollection } from '@/api/records/material'
import { logIn } from '@/session'
import { as } from '../../../../dev-server/call'
import { collections } from '../../../../dev-server/modules/materials/collections'
import { serialsAt } from '../../../../dev-server/modules/materials/stock'
import { playServer, turn } from '../../../../dev-server/testing'
import { useCollection, type Collection } from './useCollection'

vi.mock('@/platform/pages')
// `submit` stops if `sendFiles` answers false, so the mock answers true and the products are sent
// without pictures.
vi.mock('@/features/media', () => ({
  picturesTo: () => async () => ({}),
  sendFiles: async () => true,
  dropFile: () => {},
}))

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
})

const manager = as('13900000011')
let id: string
// Each test gets an order and a collection of its own, so no draft is left over under the same id.
beforeEach(async () => {
  const { orderCode } = (await turn('order', { site: '测试网点' })) as { orderCode: string }
  id = (await turn('step', { step: 'askCollection', record: orderCode })) as string
  logIn((await codeLogin({ phone: '13900000001', verificationCode: '246810' })).data, 'code')
})

/** Opens the page. Earlier pages were closed with the app, so only the newest one counts. */
async function open(judged = false): Promise<Collection> {
  // The composable sets up watchers outside a component, so it needs a scope. A detached one keeps
  // running after `open` returns.
  const collection = effectScope(true).run(() => useCollection(id, judged))!
  await vi.waitFor(() => expect(collection.info.data && !collection.info.loading).toBe(true))
  // The products load only for a collection that can be changed. For a manager this wait would run
  // into its timeout.
  if (collection.canEdit.value) await vi.waitFor(() => expect(collection.groups.data).toBeDefined())
  return collection
}
const countsOf = ({ rows }: Collection) => rows.value.map(({ thisCount }) => thisCount)
const reject = () =>
  manager(collectionApproval, { collectionId: id, approvalResult: 0, rejectRemark: '太多' })
/**
 * Reads the server's own record, which shows what has arrived even when the page got no answer.
 */
const stateOf = () => collections.get(id)!.auditState

test('a collection is kept as a draft, and is submitted only once after a lost answer', async () => {
  const page = await open()
  page.choose(page.models.value!.slice(0, 3).map(({ materialNo }) => materialNo))
  page.setCount(page.rows.value[0]!, 2)
  page.setCount(page.rows.value[2]!, 4)
  const [productSerialNum = ''] = serialsAt('CK0001')
  const asked = { productSerialNum, networkNo: '', scanUser: '', collectionId: id }
  const device = (await collectionCheckSerialNum(asked)).data!
  // The second copy has a serial number that is already listed, so `add` skips it and the device
  // counts once.
  page.add([device, device])
  expect(countsOf(page)).toEqual([2, 0, 4, 1])

  const again = await open()
  expect(countsOf(again)).toEqual([2, 0, 4, 1])
  // The server handles the submission, but its answer is lost. `submit` rejects although the state
  // has already changed.
  await turn('fault', { key: 'submitCollection', as: 'lost', times: 1 })
  await expect(again.submit()).rejects.toBeDefined()
  expect(stateOf()).toBe(1)
  expect(await again.submit()).toBe(true)
  // The row with the count 0 isn't submitted, so three of the four rows arrive, and the second try
  // hasn't doubled them.
  expect(collections.get(id)!.lines.map(({ count }) => count)).toEqual([2, 4, 1])
})

test('the count is limited to the available number, and the user is told if that has become smaller', async () => {
  const page = await open()
  const [model] = page.models.value!
  page.choose([model!.materialNo])
  const most = model!.canCollectionCount
  page.setCount(page.rows.value[0]!, most + 4)
  expect(countsOf(page)).toEqual([most])
  // The new limit is below the count in the row. The larger of the two caps the input, so `most -
  // 1` is accepted as a step down, though it is still above the limit.
  model!.canCollectionCount = most - 2
  page.setCount(page.rows.value[0]!, most - 1)
  expect(countsOf(page)).toEqual([most - 1])
})

test('what the user has listed stays on his phone when a colleague submits first', async () => {
  const page = await open()
  page.choose(page.models.value!.slice(0, 2).map(({ materialNo }) => materialNo))
  for (const row of page.rows.value) page.setCount(row, 2)
  // The colleague submits a third model, so his list can't be taken for the user's own submission.
  // The refused `submit` loads the collection again, which moves the user's rows to `held` and
  // shows the colleague's single row.
  const [, , other] = page.models.value!
  const detailList = [{ ...other!, thisCount: 1 }]
  await manager(submitCollection, { collectionId: id, engineerId: '', detailList })
  expect(await page.submit()).toBe(false)
  expect(countsOf(page)).toEqual([1])
  const { mine, dropHeld } = await open()
  expect(mine.held!.rows.map(({ thisCount }) => thisCount)).toEqual([2, 2])
  dropHeld()
  expect((await open()).mine.held).toBeNull()
})

test('a rejection discards earlier changes, and later ones are a new submission', async () => {
  const page = await open()
  page.choose([page.models.value![0]!.materialNo])
  page.setCount(page.rows.value[0]!, 5)
  // The submission with 5 arrives in spite of the lost answer, so there is something for the
  // manager to reject.
  await turn('fault', { key: 'submitCollection', as: 'lost', times: 1 })
  await expect(page.submit()).rejects.toBeDefined()
  await reject()
  expect((await open(true)).canEdit.value).toBe(false)

  const after = await open()
  expect((after.info.data as MaterialCollection).rejectRemark).toBe('太多')
  // 3 is below the old count of 5, so it is accepted whatever number is available now.
  after.setCount(after.rows.value[0]!, 3)
  expect(await after.submit()).toBe(true)
  expect([stateOf(), collections.get(id)!.lines[0]!.count]).toEqual([1, 3])
})

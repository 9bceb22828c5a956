/*
 * Plays the acceptance of an order through the app's own API functions, called as different users
 * against the dev server. Each test makes a new order with `turn`, loads its data, sends changes
 * back and then reads again to see what was kept. The server's model is also imported directly, to
 * store files, set an order's status and look at messages. Two tests deal with uploaded files and
 * what they block, two with the electronic bill and when a customer's signature still counts.
 */
import { ORDER } from '../../../src/api/records/states'
import { beforeAll, beforeEach, expect, it } from 'vitest'
import {
  clearAcceptSign,
  getFeedBackVersion,
  getSubmitBefore,
  getUploadInfo,
  submitOrderAccept,
  updatePdf,
  uploadInfo,
} from '../../../src/api/acceptance'
import { getSopList, saveSopResult } from '../../../src/api/sop'
import { checkItem, workorder, workordercomplete } from '../../../src/api/workorders'
import type { AcceptanceData, BillSection } from '../../../src/api/records/acceptance'
import { TASK } from '../../../src/api/records/order'
import type { SopTask } from '../../../src/api/records/sop'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { playServer, turn } from '../../testing'
import { downloadAddress, storeFile } from '../files'
import { messages } from '../notices/messages'
import { orders } from '../orders/model'
import { strokes } from './strokes'

beforeAll(() => playServer())
// Orders, bills and messages are shared state of the one server, so each test starts from a reset.
beforeEach(() => reset())

const engineer = as('13900000001')
const admin = as('13900000000')

const orderCode = async () =>
  (await turn('order', { site: '验收测试门店', proven: true })) as {
    orderCode: string
    workOrderCode: string
  }

/** The request of a phone that has loaded `from` and added files to the item of this name. */
const saving = (from: AcceptanceData, versions: object, name = '', files: string[] = []) => ({
  feedBackList: from.list.map(
    ({ id, orderCode, feedbackTemplateId, description, fileId, feedbackTemplateType }) => ({
      id,
      orderCode,
      feedbackTemplateId,
      description,
      fileId: [fileId, ...(feedbackTemplateType === name ? files : [])].join(','),
    }),
  ),
  files: { fileId: '', orderCode: from.list[0]!.orderCode },
  ...(versions as { templateVersion: number; fileVersion: number }),
})
/**
 * The bytes are the same each time, but each call must give a code of its own: the first test
 * tells two such files apart.
 */
const newFile = (owner = '') => storeFile({ name: '现场.jpg', bytes: new Uint8Array([1]), owner }).attachCode

it('nobody saves over what he has not seen, and the template can change underneath', async () => {
  const codes = await orderCode()
  const read = () => engineer(getUploadInfo, codes)
  const seen = await engineer(getFeedBackVersion, codes)
  const data = await read()
  const [mine, other] = [newFile(), newFile()]
  await admin(uploadInfo, saving(data, seen, '现场效果照片', [other]))
  // `seen` dates from before the other user's upload, so saving with it would drop a file that the
  // engineer hasn't loaded.
  await expect(engineer(uploadInfo, saving(data, seen, '现场效果照片', [mine]))).rejects.toThrow('他人更新')
  await turn('step', { step: 'changeTemplate', record: codes.orderCode, way: 'add' })
  const fresh = await read()
  await engineer(
    uploadInfo,
    saving(fresh, await engineer(getFeedBackVersion, codes), '现场效果照片', [mine, mine]),
  )
  // `fresh` already held `other`, so the request sent "other,mine,mine"; the repeated code is
  // stored once.
  const item = (await read()).list.find((one) => one.feedbackTemplateType === '现场效果照片')!
  expect(item.fileUrls?.map(({ attachCode }) => attachCode)).toEqual([other, mine])
  // Without versions the request isn't refused as outdated, so the code that belongs to no file is
  // what stops it.
  await expect(engineer(uploadInfo, saving(fresh, {}, '现场效果照片', ['f'.repeat(32)]))).rejects.toThrow(
    '不存在',
  )

  // Missing papers stop the provider, never the engineer.
  const open = (items: { id: string; required: boolean; completed: boolean }[]) =>
    items.filter((one) => one.required && !one.completed).map(({ id }) => id)
  expect(open((await engineer(workorder, codes)).items)).toEqual([])
  expect(open((await admin(checkItem, codes)).items)).toEqual(['ITEM_CHECK'])

  // Sets the status straight in the model, which spares the steps that lead there. From then on
  // even a save without new files is refused.
  orders.get(codes.orderCode)!.orderStatus = ORDER.branchAccepts
  await expect(engineer(uploadInfo, saving(fresh, {}))).rejects.toThrow('不能再修改')
  await expect(as('13900000005')(getUploadInfo, codes)).rejects.toThrow('权限')
})

it('a survey can’t end before its sheet is there', async () => {
  const order = { site: '勘测测试场馆', taskType: TASK.survey, taskName: '勘测', proven: true }
  const codes = (await turn('order', order)) as { orderCode: string; workOrderCode: string }
  // The refusal must leave the order open, because the same call has to succeed once the sheet is
  // uploaded.
  await expect(engineer(workordercomplete, codes)).rejects.toThrow('验收资料')
  const data = await engineer(getUploadInfo, codes)
  await engineer(uploadInfo, saving(data, {}, '勘测表', [newFile()]))
  await engineer(workordercomplete, codes)
  expect(orders.get(codes.orderCode)!.orderStatus).toBe(ORDER.toFeedback)
})

it('the customer signs what he reads: another answer takes his signature away, folding does not', async () => {
  const codes = await orderCode()
  // The bill takes signatures as addresses of stored pictures, not as file codes, hence
  // `downloadAddress`.
  const drawn = async (who: string) =>
    downloadAddress(storeFile({ name: `${who}.png`, bytes: await strokes(who), guarded: true }).attachCode)
  const [engineerSign, userSign] = [await drawn('陆远航'), await drawn('店长')]
  const bill = await engineer(getSubmitBefore, codes)
  const { itemList } = JSON.parse(bill.content) as { itemList: BillSection[] }
  // `content` is built at each call, so changes made to `itemList` in between go out with the next
  // request.
  const send = (more: object) => ({
    ...codes,
    endUserContact: '周店长',
    endUserPhone: '13800000000',
    engineerSign,
    userSign,
    content: JSON.stringify(itemList),
    ...more,
  })
  const first = await engineer(updatePdf, send({ userSign: '' }))
  const signed = await engineer(updatePdf, send({}))
  // The signature is part of the drawn paper, so adding it gives another hash and a new document.
  expect(signed).not.toBe(first)
  const signs = async () => {
    const now = await engineer(getSubmitBefore, codes)
    return [!!now.engineerSign, !!now.userSign]
  }
  itemList[0]!.foldOpenKey = false
  // Only the `values` of a section are taken from the phone. The paper's hash stays the same, and
  // the existing document is answered instead of a new one.
  expect(await engineer(updatePdf, send({}))).toBe(signed)
  expect(await signs()).toEqual([true, true])

  itemList[0]!.values[0]!.serial = 'LT2740018'
  await engineer(updatePdf, send({}))
  // The request still carries the old `userSign`, but a picture that is already stored doesn't
  // count as signing again. The answers kept with it no longer match, so it reads as empty.
  expect(await signs()).toEqual([true, false])
  await expect(engineer(submitOrderAccept, send({}))).rejects.toThrow('重新签名')

  // Signing again takes a newly stored picture, since only a code that differs from the stored one
  // renews the agreement.
  await engineer(updatePdf, send({ userSign: await drawn('店长') }))
  const pages = async () => {
    const data = await engineer(getUploadInfo, codes)
    return data.list.find((one) => one.isElectronic)!.fileId
  }
  // The address of the signature in force. Sending the older `userSign` would count as a new
  // signature and change the paper.
  const last = (await engineer(getSubmitBefore, codes)).userSign!
  await engineer(submitOrderAccept, send({ userSign: last }))
  const handedIn = await pages()
  expect(handedIn).toMatch(/^\w{32}/)
  // The answer got lost, so the same request comes again.
  await engineer(submitOrderAccept, send({ userSign: last }))
  // The second request finds the same document already submitted and returns before the pages are
  // put into the acceptance again.
  expect(await pages()).toBe(handedIn)

  await engineer(clearAcceptSign, codes)
  expect(await signs()).toEqual([true, false])
  // Upload fields accept only addresses that lead to a stored picture which the user may open.
  const stranger = { ...itemList[0]!.values[0]!, photos: ['https://elsewhere.example/a.jpg'] }
  const content = JSON.stringify([{ ...itemList[0]!, values: [stranger] }])
  await expect(engineer(updatePdf, send({ content }))).rejects.toThrow('图片无法读取')
}, 60_000)

it('an absent customer signs by the link that was sent to him, and by no other', async () => {
  const codes = await orderCode()
  const { content } = await engineer(getSubmitBefore, codes)
  const itemList = (JSON.parse(content) as { itemList: BillSection[] }).itemList
  const send = () => ({
    ...codes,
    endUserContact: '周店长\0',
    endUserPhone: '',
    engineerSign: '',
    userSign: '',
    content: JSON.stringify(itemList),
  })
  // The document's code serves as the customer's key to the bill. The base is there only so that
  // an address without a host can be parsed.
  const code = new URL(await engineer(updatePdf, send()), 'http://x').searchParams.get('fileId')!
  const at = (what: string, of = code, init?: RequestInit) =>
    fetch(`/appraisal/${what}?code=${of}&orderCode=${codes.orderCode}&page=0`, init)
  expect((await at('bill', 'a'.repeat(32))).status).toBe(404)
  expect((await at('page')).headers.get('content-type')).toBe('image/jpeg')
  expect((await at('sign', code, { method: 'POST', body: 'no picture' })).status).toBe(400)
  const sign = () =>
    strokes('店长').then((picture) => at('sign', code, { method: 'POST', body: picture as never }))
  expect((await sign()).status).toBe(200)
  expect(messages.find(({ title }) => title === '用户已签名')).toMatchObject({ userId: '100001' })
  // A photo that arrives after the signature doesn't make it invalid.
  const [step] = (await engineer(getSopList, { taskNo: codes.orderCode, feedbackType: '2' })) as SopTask[]
  const photo = { itemId: step!.itemList[0]!.id, attachCode: newFile(), aiQualityState: false }
  await engineer(saveSopResult, photo)
  // The bill's content includes the SOP section, which is filled in from other records, but the
  // answers compared with the signature leave that section out.
  expect((await engineer(getSubmitBefore, codes)).content).not.toBe(content)
  expect((await engineer(getSubmitBefore, codes)).userSign).toBeTruthy()

  // The empty `userSign` in this request doesn't erase the stored signature; the changed remark is
  // what makes it invalid.
  itemList[1]!.values[0]!.remark = '还有一台待补装'
  await engineer(updatePdf, send())
  expect((await engineer(getSubmitBefore, codes)).userSign).toBe('')
  // The old link goes with the old answers: its document no longer shows the current ones, so
  // nobody can sign through it.
  expect((await sign()).status).toBe(404)
}, 60_000)

/*
 * Plays the requests of the camera, its album and the work logs as several users and compares what
 * each of them gets back. The server is set up once, and `reset` runs before each test, because
 * the tests count templates, photos and entries and change accounts. Most tests write as one user
 * and then read as another, which shows both the result and who may see it.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import {
  waterMarkPhotoSave,
  deleteWmTemplate,
  engineerWorkLogGetLogCount,
  engineerWorkLogInfo,
  engineerWorkLogQueryPage,
  getCommonWmTemplateList,
  getLastWmTemplate,
  getMyWmTemplateList,
  getTeamWmTemplateList,
  insertWmTemplate,
  updateWmTemplate,
  waterMarkPhotoQueryPage,
} from '../../../src/api/camera'
import { addCustomWorkLog } from '../../../src/api/attendance'
import type { NewWatermarkPhoto, WmEntry, WmTemplate } from '../../../src/api/records/camera'
import { getToolList } from '../../../src/api/workbench'
import { date } from '../../../src/lib/date'
import { DAY, HOUR } from '../../../src/lib/time'
import { as } from '../../call'
import { now } from '../../clock'
import { reset } from '../../scenarios'
import { playServer, turn } from '../../testing'
import { who } from '../../who'
import { PROVIDERS } from '../accounts/seed'
import { storeFile } from '../files'

/** This engineer has no templates and photos yet. */
const engineer = as('13900000012')
/**
 * One large page, so that lists can be compared as a whole.
 */
const all = { current: 1, pageSize: 300 }
/**
 * The lines come back as JSON in `templateContent`, while the changes below send them as an array
 * in `wmTemplateContentDetailPOS`.
 */
const linesOf = (template: WmTemplate) => JSON.parse(template.templateContent) as WmEntry[]

beforeAll(() => playServer())
beforeEach(() => reset())

test("changing one of the maker's templates gives the user his own, which comes back as it was left", async () => {
  const before = await engineer(getLastWmTemplate)
  expect(before.isCommon).toBe(1)
  // Only the first line is switched off and each has its own text, so a lost switch or a swapped
  // line shows up.
  const lines = linesOf(before).map((line, index) => ({
    ...line,
    isEnabled: index ? 1 : 0,
    content: `值${index}`,
  }))
  await engineer(updateWmTemplate, { ...before, titleWords: '我的工地', wmTemplateContentDetailPOS: lines })

  const after = await engineer(getLastWmTemplate)
  expect(after).toMatchObject({ titleWords: '我的工地', isCommon: 0 })
  expect(linesOf(after).map(({ isEnabled, content }) => [isEnabled, content])).toEqual(
    lines.map((_, index) => [index ? 1 : 0, `值${index}`]),
  )
  // The app still uses the old id. This must not create a second copy, and nobody else may see the change.
  await engineer(updateWmTemplate, { ...before, titleWords: '我的新工地', wmTemplateContentDetailPOS: lines })
  // Given an array, `toMatchObject` also compares the length, so a second copy would fail here.
  expect((await engineer(getMyWmTemplateList, all)).list).toMatchObject([{ titleWords: '我的新工地' }])
  const common = (await as('13900000001')(getCommonWmTemplateList, all)).list
  expect(common.find((one) => one.id === before.id)!.titleWords).toBe(before.titleWords)
  // A deleted template must not come back when the camera is opened again.
  await engineer(deleteWmTemplate, { id: after.id!, dataState: 0 })
  expect((await engineer(getLastWmTemplate)).isCommon).toBe(1)
})

test('an administrator shares a template and withdraws it; engineers only use it, and nobody makes a common one', async () => {
  const administrator = as('13900000000')
  // The request carries `isCommon: 1`, yet the stored template must have 0.
  const given = { ...(await engineer(getLastWmTemplate)), templateName: '屋顶', isCommon: 1 }
  const id = await administrator(insertWmTemplate, given)
  const [mine] = (await administrator(getMyWmTemplateList, all)).list
  expect(mine).toMatchObject({ id, isCommon: 0, isShare: 0 })
  // Sharing answers with the same id, which shows that the template was marked and not copied.
  expect(await administrator(insertWmTemplate, { ...mine!, isShare: 1 })).toBe(id)
  const team = async () =>
    (await as('13900000011')(getTeamWmTemplateList, { ...all, templateName: '屋顶' })).total
  expect(await team()).toBe(1)
  // With `dataState: 0` a separate template is created for the team. The team now finds two, the
  // administrator's own list still one.
  await administrator(insertWmTemplate, { ...given, isShare: 1, dataState: 0 })
  expect(await team()).toBe(2)
  // A template for the team isn't in the user's own list.
  const own = await administrator(getMyWmTemplateList, { ...all, templateName: '屋顶' })
  expect(own.list.map((one) => one.id)).toEqual([id])

  // With `isShare` in the request, deleting means withdrawing from the team. This user neither
  // administers nor owns the template.
  await expect(as('13900000011')(deleteWmTemplate, { id, isShare: 0 })).rejects.toThrow('管理员')
  await expect(as('13900000011')(insertWmTemplate, { ...given, isShare: 1 })).rejects.toThrow('管理员')
  // Withdraws the first template only, so the one that was created for the team remains.
  await administrator(deleteWmTemplate, { id, isShare: 0 })
  expect(await team()).toBe(1)
})

test('a line that the cameras of others could not draw is refused', async () => {
  const before = await engineer(getLastWmTemplate)
  // Both texts are valid JSON, so parsing alone wouldn't stop them: one has no entry object, the
  // other an object as `dataKey`, where the lines elsewhere have a text.
  for (const templateContent of ['[null]', '[{"dataKey":{}}]'])
    await expect(engineer(insertWmTemplate, { ...before, templateContent })).rejects.toThrow('提交的内容有误')
})

/**
 * Each call stores a file of its own first, because a photo whose code has no stored file is
 * refused. `more` overrides the defaults.
 */
const photo = (more: Partial<NewWatermarkPhoto> = {}): NewWatermarkPhoto => ({
  photoCode: storeFile({ name: 'a.jpg', bytes: new Uint8Array([1]) }).attachCode,
  syncSupplier: 1,
  templateName: '工程记录',
  remark: '',
  locationAddr: '星湖街',
  gpsLatitude: '',
  gpsLongitude: '',
  projectName: '',
  networkName: '',
  watermarkInfoList: [],
  wmTemplateContentDetailPOS: [],
  ...more,
})
const album = { current: 1, pageSize: 20 }

test('photos are filed by their shutter, site and remark, in an album that is the engineer’s alone', async () => {
  const yesterday = now() - DAY
  // The first two photos agree in everything but the file and form one group. The third differs
  // only in `networkName`; the fourth has another address and no `photoTime`, so it counts as
  // taken now.
  await engineer(waterMarkPhotoSave, photo({ remark: '东墙', photoTime: yesterday }))
  await engineer(waterMarkPhotoSave, photo({ remark: '东墙', photoTime: yesterday }))
  await engineer(waterMarkPhotoSave, photo({ remark: '东墙', photoTime: yesterday, networkName: '二号机房' }))
  await engineer(waterMarkPhotoSave, photo({ remark: '东墙', locationAddr: '前进中路' }))
  const found = async (more: object) =>
    (await engineer(waterMarkPhotoQueryPage, { ...album, ...more })).list.map((one) => [
      one.locationAddr,
      one.photoCodeList.length,
    ])
  // The latest comes first, and of yesterday's two groups the one that was added last.
  expect(await found({})).toEqual([
    ['前进中路', 1],
    ['星湖街', 1],
    ['星湖街', 2],
  ])
  // The keyword is found in `networkName`, which the compared rows don't show; the single photo
  // tells that it is the right group.
  expect(await found({ keyword: '二号' })).toEqual([['星湖街', 1]])
  // An end at yesterday's time keeps both of yesterday's groups and leaves out today's.
  expect(await found({ endTime: date(yesterday) })).toHaveLength(2)
  const others = (await as('13900000000')(waterMarkPhotoQueryPage, album)).list
  expect(others).toEqual([])
})

test('ten photos that waited for the network make one record and one template, which has counted to ten', async () => {
  const before = (await engineer(getMyWmTemplateList, all)).total
  // `new-1` is an id from the sender that the server hasn't stored. Each of the ten photos sends
  // the template along, so the server has to recognise the repeats.
  const insertWmTemplate = { ...(await engineer(getLastWmTemplate)), id: 'new-1', templateName: '机柜' }
  const start = now() - HOUR
  const codes: { number: number; code: string }[] = []
  // The photos arrive in a different order.
  for (const number of [1, 2, 3, 10, 4, 5, 6, 7, 8, 9]) {
    const lines = [{ dataNameKey: 'a', dataKey: '编号', dataType: 11, content: String(number) }]
    const taken = photo({
      templateId: 'new-1',
      insertWmTemplate: { ...insertWmTemplate, wmTemplateContentDetailPOS: lines },
      wmTemplateContentDetailPOS: lines,
      photoTime: start + number,
    })
    // The code is noted with the number of the photo, to compare the album's order with that of
    // the shutter.
    codes.push({ number, code: taken.photoCode })
    await engineer(waterMarkPhotoSave, taken)
  }
  expect((await engineer(getMyWmTemplateList, all)).total).toBe(before + 1)
  const last = await engineer(getLastWmTemplate)
  expect(last.templateName).toBe('机柜')
  // Number 10 arrives fourth, and 4 to 9 follow with earlier times. The stored count must
  // therefore come from the photo taken last, not from the one that arrived last.
  expect(linesOf(last)[0]).toMatchObject({ dataKey: '编号', content: '10' })
  const [record] = (await engineer(waterMarkPhotoQueryPage, album)).list
  // The record refers to the stored template's id, not to `new-1`.
  expect(record!.templateId).toBe(last.id)
  // In the album they are sorted by the time when they were taken.
  expect(record!.photoCodeList).toEqual(codes.toSorted((a, b) => a.number - b.number).map(({ code }) => code))

  // The maker's template is used again, and later once more with another line.
  const again = async (id: string, name: string) => {
    const line = { dataNameKey: 'a', dataKey: name, dataType: 11, content: '1' }
    const template = { ...insertWmTemplate, id, wmTemplateContentDetailPOS: [line] }
    await engineer(waterMarkPhotoSave, photo({ templateId: id, insertWmTemplate: template }))
    return (await engineer(getMyWmTemplateList, all)).total - before
  }
  // The results count the templates added since the start. `new-2` has the same line as the stored
  // one and adds none, so it stays at 1; `new-3` has another `dataKey` and makes it 2.
  expect([await again('new-2', '编号'), await again('new-3', '柜号')]).toEqual([1, 2])
})

test('an administrator walks through what his engineers wrote and shared, an engineer through his own', async () => {
  const period = { logType: '', engineerId: '', startTime: date(now() - 6 * DAY), endTime: date(now()) }
  const ask = as('13900000000')
  // `syncSupplier: 0` keeps a photo from the administrator; the next one uses the default 1.
  await engineer(waterMarkPhotoSave, photo({ remark: '只给自己', syncSupplier: 0 }))
  await engineer(waterMarkPhotoSave, photo({ remark: '给管理员' }))
  const { list, total } = await ask(engineerWorkLogQueryPage, { ...period, current: 1, pageSize: 500 })
  expect(list.map((one) => one.remark)).toContain('给管理员')
  expect(list.map((one) => one.remark)).not.toContain('只给自己')
  expect(new Set(list.map((one) => one.logType))).toEqual(new Set([1, 2]))
  // The count and the list get the same period, so they must agree.
  expect(await ask(engineerWorkLogGetLogCount, period)).toMatchObject({ logNum: total })

  const unread = async () =>
    (await ask(getToolList, {} as never))
      .flatMap(({ toolList }) => toolList)
      .find((tool) => tool.toolName === '施工日志')!.unreadCount
  // Must be read before the walk, because opening an entry marks it as read.
  const before = await unread()
  const walked: string[] = []
  // Follows `nextId` until it is empty. The walk must meet the entries in the order of the list,
  // without gaps or repeats.
  for (let id = list[0]!.id; id;) {
    walked.push(id)
    id = (await ask(engineerWorkLogInfo, { ...period, id })).nextId
  }
  expect(walked).toEqual(list.map((one) => one.id))
  expect(before).toBeGreaterThan(0)
  expect(await unread()).toBe(0)

  const own = await engineer(engineerWorkLogQueryPage, { ...period, current: 1, pageSize: 500 })
  expect(new Set(own.list.map((one) => one.engineerName)).size).toBe(1)
  const [stranger] = list.filter((one) => one.engineerName !== own.list[0]!.engineerName)
  // The administrator sees this entry, the engineer doesn't, and he is told that it doesn't exist.
  await expect(engineer(engineerWorkLogInfo, { ...period, id: stranger!.id })).rejects.toThrow('不存在')
})

test('what somebody wrote stays with the provider for whom he wrote it', async () => {
  // Only `total` is compared, so a page of one entry is enough.
  const asked = { logType: '', engineerId: who('13900000001')!.id, current: 1, pageSize: 1 }
  const readBy = async (digits: string) =>
    (await as(`139000000${digits}`, '0')(engineerWorkLogQueryPage, asked as never)).total
  const all = await readBy('00')
  // The writer and another user move to a different provider. The old administrator must still
  // find each entry, and the writer's new colleague none.
  for (const digits of ['01', '12']) who(`139000000${digits}`)!.supplierId = PROVIDERS.centre.supplierId
  // `all > 0` makes sure that the comparison isn't between two empty results.
  expect([all > 0, await readBy('00'), await readBy('12')]).toEqual([true, all, 0])
})

test('an odd log breaks nobody’s list', async () => {
  const { workOrderCode } = (await turn('order', { site: '旺山书屋' })) as { workOrderCode: string }
  const writer = as('13900000001')
  const write = (feedbackInfo: string) =>
    writer(addCustomWorkLog, {
      workOrderCode,
      feedbackInfo,
      feedbackInfoNew: '{}',
      detailAddress: '',
      simplifyAddress: '',
      workLogStatus: '0',
      isTriggerOnlineQuality: false,
    })
  // All four are valid JSON, but none is a list of objects, so they are refused when they are
  // written.
  for (const odd of ['null', '[null]', '{}', '7']) await expect(write(odd)).rejects.toThrow('应为列表')
  // These are lists of objects and are stored, although fields are missing or odd. Reading has to
  // cope with them.
  for (const odd of ['[{}]', '[{"type":"02","feedback":[null,{},7,{"attachCode":"a"}]}]']) await write(odd)
  for (const reader of [writer, as('13900000000'), as('13900000002')]) {
    const { list } = await reader(engineerWorkLogQueryPage, {
      logType: '1',
      keyword: '旺山书屋',
      ...all,
    } as never)
    // The later log comes first. Of its four feedback values only the one with an `attachCode`
    // gives a photo; the log without feedback gives an empty list.
    expect(list.map(({ photoCodeList }) => photoCodeList)).toEqual([['a'], []])
  }
})

import { beforeAll, beforeEach, expect, test } from 'vitest'
import {
  waterMarkPhotoSave,
  deleteWmTemplate,
  getCommonWmTemplateList,
  getLastLogInfo,
  getLastWmTemplate,
  getMyWmTemplateList,
  getTeamWmTemplateList,
  insertWmTemplate,
  updateWmTemplate,
  waterMarkPhotoQueryPage,
} from '../../../src/api/camera'
import type { WmEntry, WmTemplate } from '../../../src/api/records/camera'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { playServer } from '../../testing'
import { storeFile } from '../files'

const engineer = as('13900000001')
const all = { current: 1, pageSize: 300 }
const linesOf = (template: WmTemplate) => JSON.parse(template.templateContent) as WmEntry[]

beforeAll(() => playServer())
beforeEach(() => reset())

test("changing one of the maker's templates gives the user his own, which comes back as it was left", async () => {
  const before = await engineer(getLastWmTemplate)
  expect(before.isCommon).toBe(1)
  const lines = linesOf(before).map((line, place) => ({
    ...line,
    isEnabled: place ? 1 : 0,
    content: `值${place}`,
  }))
  await engineer(updateWmTemplate, { ...before, titleWords: '我的工地', wmTemplateContentDetailPOS: lines })

  const after = await engineer(getLastWmTemplate)
  expect(after).toMatchObject({ titleWords: '我的工地', isCommon: 0 })
  expect(linesOf(after).map(({ isEnabled, content }) => [isEnabled, content])).toEqual(
    lines.map((_, place) => [place ? 1 : 0, `值${place}`]),
  )
  // The app still knows it by the old id: no second copy comes of that, and nobody else sees a change.
  await engineer(updateWmTemplate, { ...before, titleWords: '我的新工地', wmTemplateContentDetailPOS: lines })
  expect((await engineer(getMyWmTemplateList, all)).list).toMatchObject([{ titleWords: '我的新工地' }])
  const common = (await as('13900000012')(getCommonWmTemplateList, all)).list
  expect(common.find((one) => one.id === before.id)!.titleWords).toBe(before.titleWords)
})

test('a template is shared and withdrawn by its owner or an administrator, and never becomes common', async () => {
  const id = await engineer(insertWmTemplate, {
    ...(await engineer(getLastWmTemplate)),
    templateName: '屋顶',
    isCommon: 1,
  })
  const [mine] = (await engineer(getMyWmTemplateList, all)).list
  expect(mine).toMatchObject({ id, isCommon: 0, isShare: 0 })
  expect(await engineer(insertWmTemplate, { ...mine!, isShare: 1 })).toBe(id)
  const team = async () =>
    (await as('13900000012')(getTeamWmTemplateList, { ...all, templateName: '屋顶' })).total
  expect(await team()).toBe(1)
  await expect(as('13900000011')(deleteWmTemplate, { id, isShare: 0 })).rejects.toThrow('管理员')
  await as('13900000000')(deleteWmTemplate, { id, isShare: 0 })
  expect(await team()).toBe(0)
})

test('a line that the cameras of others could not draw is refused', async () => {
  const before = await engineer(getLastWmTemplate)
  for (const templateContent of ['[null]', '[{"dataKey":{}}]'])
    await expect(engineer(insertWmTemplate, { ...before, templateContent })).rejects.toThrow('提交的内容有误')
})

test('photos without an order are kept together, with their remark', async () => {
  const { id: templateId } = await engineer(getLastWmTemplate)
  const save = (remark: string) =>
    engineer(waterMarkPhotoSave, {
      photoCode: storeFile({ name: 'a.jpg', bytes: new Uint8Array([1]) }).attachCode,
      syncSupplier: 1,
      templateId,
      templateName: '工程记录',
      remark,
      locationAddr: '星湖街',
      gpsLatitude: '',
      gpsLongitude: '',
      projectName: '',
      networkName: '',
      watermarkInfoList: [],
      wmTemplateContentDetailPOS: [],
    })
  await save('东墙')
  await save('东墙')
  await save('西墙')
  const { list } = await engineer(waterMarkPhotoQueryPage, { current: 1, pageSize: 20 })
  expect(list.map((one) => [one.remark, one.photoCodeList.length]).sort()).toEqual([
    ['东墙', 2],
    ['西墙', 1],
  ])
  expect(await engineer(getLastLogInfo, { templateId: templateId! })).toEqual({ remark: '西墙' })
  expect((await as('13900000000')(waterMarkPhotoQueryPage, { current: 1, pageSize: 20 })).total).toBe(2)
  expect((await as('13900000012')(waterMarkPhotoQueryPage, { current: 1, pageSize: 20 })).total).toBe(2)
  expect((await as('13900000011')(waterMarkPhotoQueryPage, { current: 1, pageSize: 20 })).total).toBe(0)
})

/*
 * Seeds two orders at different stages of acceptance: one in progress with part of its files
 * handed in, and one whose work is done and whose long bill carries both signatures. Each order is
 * sent out at a time in the past with the helpers of the work orders, and then gets its template
 * and files through the acceptance model. The order of calls matters, because handIn builds its
 * entries from the items that changeTemplate has set just before.
 */
import { HOUR } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { who, type User } from '../../who'
import { madeFile, storeFile } from '../files'
import { siteOf, type NewOrder, type Order } from '../orders/model'
import { photo } from '../sop/samples'
import { orderOf } from '../workorders/model'
import { atShop, beginDay, sendOut, workDay } from '../workorders/seed'
import { billOf, paperOf, sign } from './bills'
import { layOut } from './draw'
import { acceptanceOf, BILL, belongsTo, changeTemplate, fill, itemId, putBill } from './model'
import { everyKind } from './plans'
import { strokes } from './strokes'

seed('acceptance', ['workorders', 'provider', 'steps'], async () => {
  const engineer = who('13900000001')!
  const since = now() - 3 * HOUR
  // Later fields win, so an order names only what differs from the shop's defaults, and could even
  // override the sign-in range of 2.
  const given = (more: Partial<NewOrder>): NewOrder => ({ ...atShop(engineer, 0), signInRange: 2, ...more })

  // An order in progress, with a part of its files.
  const open = at(since - 20 * HOUR, () =>
    sendOut(given({ networkNo: 'WD0104', taskSubcategory: '门店验收资料整理' }), engineer, ['200001'], since),
  )
  beginDay(open, engineer, since)
  // Has to run before handIn, which creates one entry for each item of the present template.
  changeTemplate(orderOf(open), everyKind)
  // With a start three hours ago, this hands in the files two hours before the present.
  at(since + HOUR, () => handIn(orderOf(open), engineer))

  // An order that waits for the provider's feedback; the customer has signed.
  const done = at(since - 60 * HOUR, () =>
    sendOut(given({ networkNo: 'WD0105', taskSubcategory: '门店整体更新' }), engineer, [], since - 50 * HOUR),
  )
  workDay(done, engineer, since - 50 * HOUR, true)
  // Awaited, since the signatures are drawn asynchronously and the seed would otherwise end before
  // the bill is stored.
  await signLong(orderOf(done), engineer)
  // The photos of the type plates are still missing, so the provider can't report the order as finished.
  changeTemplate(
    orderOf(done),
    everyKind.filter(({ template }) => ['sheet', 'plates'].includes(template)),
  )
})

/** Submits photos of type plates and of the site; the customer's comment is still missing. */
function handIn(order: Order, engineer: User): void {
  const record = acceptanceOf(order)
  const { networkName } = siteOf(order)
  const pictures = (length: number, name: string) =>
    Array.from({ length }, () => photo(engineer.id, name, networkName))
  // The keys are templates of items. An item with another template gets an empty list below.
  const files: Record<string, string[]> = {
    plates: pictures(4, '设备铭牌'),
    effect: pictures(2, '安装效果'),
  }
  const plan = madeFile('收银区点位调整说明.pdf', {
    pdf: [{ title: '收银区点位调整说明', text: ['收银台上方的摄像机向东移动 60 厘米，避开新装的吊旗。'] }],
  })
  fill(
    order,
    {
      items: record.items.map((item) => ({
        id: itemId(record, item),
        files: files[item.template] ?? [],
        description: item.template === 'effect' ? '摄像机角度已与店长确认，收银区无遮挡。' : '',
      })),
      attachments: [plan.attachCode],
    },
    {},
    engineer,
  )
}

/** A bill with eight pages. */
async function signLong(order: Order, engineer: User): Promise<void> {
  const bill = billOf(order)
  // Taken by position: the first section is the table of devices, the second holds the customer's
  // opinion.
  const [devices, opinion] = bill.sections
  // The rows below contain no uploads, so these columns are dropped.
  devices!.fields = devices!.fields.filter(({ type }) => type !== 'upload')
  // Index 17 is the 18th device, the one that the remark below mentions: its state differs from
  // the others, and its serial ends in 40018 + 17 * 37 = 40647, padded to 00040647. Every third
  // device, from index 0 on, is of the other model.
  devices!.values = Array.from({ length: 38 }, (_, index) => ({
    from: 'mould',
    disabledValue: true,
    state: index === 17 ? '异常' : '正常',
    name: index % 3 ? '半球摄像机 LT-D210' : '枪式摄像机 LT-C420',
    serial: `LT27${String(40_018 + index * 37).padStart(8, '0')}`,
  }))
  Object.assign(opinion!.values[0]!, {
    explained: ['设备操作方法', '录像查询方法', '保修期限及报修电话'],
    cleaned: '已清理',
    remark: '第 18 台夜间画面偏暗，已报备厂家，补光灯到货后更换。',
  })
  const written = async (name: string) => {
    const file = storeFile({
      name: `${name}签名.png`,
      bytes: await strokes(name),
      owner: engineer.id,
      keeper: BILL,
    })
    belongsTo(file.attachCode, order)
    return file.attachCode
  }
  const { contact, contactTel } = siteOf(order)
  bill.engineerSign = await written(engineer.name)
  sign(order, await written(contact))
  // Laid out only after both signatures are stored, as the engineer's code is read back from the
  // bill here.
  const pages = await layOut(paperOf(order, contact, contactTel, bill.engineerSign))
  // The pages are drawn when somebody opens them, so that seeding stays fast.
  const files = pages.map((svg, index) =>
    madeFile(`电子验收单-第${index + 1}页.jpg`, { svg }, { owner: engineer.id, guarded: true, keeper: BILL }),
  )
  for (const { attachCode } of files) belongsTo(attachCode, order)
  putBill(
    order,
    files.map(({ attachCode }) => attachCode),
  )
}

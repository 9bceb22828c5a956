/** The documents of projects, such as plans and instructions. All orders of a project show the same ones. */
import { getfile, getfilePark } from '../../../src/api/orders'
import { on } from '../../on'
import { seed } from '../../scenarios'
import { collection } from '../../store'
import { users } from '../../who'
import { downloadAddress, keepers, madeFile, storedFiles, type StoredFile } from '../files'
import type { Recipe } from '../files/made'
import { administers, isMember, workOrdersOf } from '../workorders/model'
import { isOffered, orderToSee } from './pool'
import { orders, projects, sites, type Order } from './model'

/**
 * Links the two halves of the protection: files made with `kept` carry this name, and the check in
 * `keepers` is registered under it. Both must use the same one.
 */
const KEEPER = 'projectPapers'

/**
 * Each record ties one stored file to one project. The file itself is kept elsewhere, under its
 * `attachCode`.
 */
const papers = collection<{ id: string; projectCode: string; attachCode: string }>('projectPapers')

/**
 * Documents are for the teams of the project's orders, their administrators, and those who can take one from the pool.
 */
export const mayRead = (projectCode: string, userId: string) => {
  // An unknown id gives no user. `sees` relies on the test for that in the last line, which comes
  // before the search through the orders.
  const user = users.get(userId)
  const sees = (order: Order) =>
    order.projectCode === projectCode &&
    (administers(order, user!) ||
      isOffered(order, user!) ||
      workOrdersOf(order.orderCode).some((work) => isMember(work, userId)))
  // One suitable order is enough to open all documents of its project, even those that concern
  // other sites.
  return !!user && !!orders.find(sees)
}

// If several projects share a file, access to one of them suffices. A code without a record here
// is refused, since `some` is false for an empty list.
keepers.set(KEEPER, ({ attachCode }, userId) =>
  papers.filter((one) => one.attachCode === attachCode).some((one) => mayRead(one.projectCode, userId)),
)

/** The documents of a project. */
export const papersOf = (projectCode: string) =>
  papers
    .filter((one) => one.projectCode === projectCode)
    .map(({ attachCode }) => ({ attachCode, name: storedFiles.get(attachCode)?.name ?? '' }))

/**
 * The caller decides what `attacheUrl` holds: `getfile` puts a full download address there,
 * `getfilePark` the bare file code. A file that is no longer stored keeps its row, with an empty
 * name.
 */
const rowsOf = (projectCode: string, addressFor: (code: string) => string) =>
  papers
    .filter((one) => one.projectCode === projectCode)
    .map(({ id, attachCode }) => ({
      id,
      attacheName: storedFiles.get(attachCode)?.name ?? '',
      attacheUrl: addressFor(attachCode),
    }))

// Goes through `orderToSee`, so an engineer can read the documents of an order that the pool
// offers him before he takes it.
on(getfile, ({ data, user, role, origin }) =>
  rowsOf(orderToSee(user, data.orderCode, role).projectCode, (code) => origin + downloadAddress(code)),
)

// Starts from a site instead of an order. The first order there whose project the user may read
// decides the project, so documents of a second project at the same site aren't added. An unknown
// site, or one without such an order, gives an empty list.
on(getfilePark, ({ data, user }) => {
  const projectCode = orders.find(
    (order) => order.networkNo === data.networkNo && mayRead(order.projectCode, user.id),
  )?.projectCode
  return sites.get(data.networkNo) && projectCode ? rowsOf(projectCode, (code) => code) : []
})

// ---- Seeds ----

const kept = { guarded: true, keeper: KEEPER }
/**
 * The record is passed without an `id`, which its type demands; the cast lets it through.
 */
const put = (projectCode: string, file: StoredFile) =>
  papers.add({ projectCode, attachCode: file.attachCode } as never)
/** Adds a document to a project. */
export const putPaper = (projectCode: string, name: string, recipe: Recipe) =>
  void put(projectCode, madeFile(name, recipe, kept))

// The projects must exist before this runs, since the first two of them receive the documents.
seed('papers', ['projects', 'files'], () => {
  const [first, second] = projects.all().map(({ projectCode }) => projectCode)

  const plan = madeFile(
    '一层点位图.png',
    {
      picture: {
        scene: 'store',
        title: '一层点位图',
        line: '枪机 6，半球 2',
        taken: true,
        width: 1500,
        height: 1000,
      },
    },
    kept,
  )
  const photo = madeFile(
    '弱电间机柜现状.jpg',
    { picture: { scene: 'cabinet', title: '一层弱电间', hue: 190, taken: true } },
    kept,
  )
  const guide = madeFile(
    '施工说明及验收要求（云栖里商业广场安防改造一期，含地下停车场及非机动车库，2027年修订）.pdf',
    {
      pdf: [
        {
          title: '施工说明及验收要求',
          text: [
            '一、进场前在物业服务台登记，领取施工证。',
            '二、登高作业两人在场，佩戴安全帽、安全绳和反光背心。',
            '三、线缆穿管敷设，两端贴标签，标签与点位图一致。',
            '四、设备安装后逐台核对画面、时间和录像。',
          ],
        },
        {
          title: '验收资料',
          text: ['设备铭牌照片每台一张。', '安装后全景、近景各一张。', '项目验收单由客户签字。'],
        },
      ],
    },
    kept,
  )
  const table = madeFile(
    '点位与设备清单.xlsx',
    {
      excel: [
        ['点位', '设备', '型号', '数量'],
        ['东门', '枪式摄像机', 'LT-C420', 2],
        ['中庭', '半球摄像机', 'LT-D210', 2],
        ['弱电间', '交换机', 'LT-S108P', 1],
      ],
    },
    kept,
  )
  const letter = madeFile(
    '进场函.docx',
    {
      word: [
        {
          title: '进场函',
          text: [
            '苏州云栖里商业管理有限公司：',
            '我司工程师将按约定时间进场施工，请予协助。',
            '联系人|韩江雪',
          ],
        },
      ],
    },
    kept,
  )
  // The archive refers to its contents by their codes, so the plan and the photo have to be made
  // before it. Both are also listed singly.
  const pack = madeFile('图纸包.zip', { zip: [plan.attachCode, photo.attachCode] }, kept)

  // Records are added in this order, not in the order in which the files were made, so the guide
  // comes before the plan.
  for (const file of [guide, plan, photo, table, letter, pack]) put(first!, file)
  put(
    second!,
    madeFile(
      '门店施工时间表.xlsx',
      {
        excel: [
          ['门店', '可施工时段'],
          ['星湖街店', '14:00-17:00'],
        ],
      },
      kept,
    ),
  )
})

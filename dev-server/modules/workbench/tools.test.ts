/*
 * Checks against a playing server that the workbench offers nobody a tool whose page would then
 * refuse him. For each sample user, the first test gets the tools of his first role and sends the
 * opening request of each tool, taken from `FIRST`. The second test does the same for a fixed list
 * of requests per user. A refusal shows up as a rejected promise, so most requests need no check
 * of their answer.
 */
import { expect, test } from 'vitest'
import { engineerRadorData, supplierBarData } from '../../../src/api/appraisals'
import { serviceBidList } from '../../../src/api/bids'
import { engineerWorkLogGetLogCount } from '../../../src/api/camera'
import { getexamList } from '../../../src/api/courses'
import { getDataBoardDetail, settlementList } from '../../../src/api/finance'
import { getAppDeviceList } from '../../../src/api/devices'
import { getMeetingList } from '../../../src/api/im'
import { insurancePage } from '../../../src/api/insurance'
import { getAppTaskCount } from '../../../src/api/materials'
import {
  getAmount,
  getDepositStatus,
  getReportList,
  supplierRadorData,
  getSupplierQualityGrade,
} from '../../../src/api/money'
import { getApproveNum, getOrgainTree } from '../../../src/api/people'
import { childProjectList } from '../../../src/api/projects'
import { searchProductMaintenance } from '../../../src/api/repairs'
import { appToolSearch, getToolList } from '../../../src/api/workbench'
import { as } from '../../call'
import { playServer } from '../../testing'
import { who } from '../../who'

// Has to finish before the tests run, since they look up users and send requests.
await playServer()

/**
 * The requests name the page differently, some `pageNum` and some `current`, so this has both.
 */
const rows = { pageNum: 1, pageSize: 10, current: 1 }
const time = { startTime: '2026-01-01', endTime: '2027-12-31' }
const months = { createTimeStart: '2026-08', createTimeEnd: '2026-12', groupType: 1 }

/** The first request of each tool's page; `null` for pages without one. */
const FIRST: Record<string, ((ask: ReturnType<typeof as>) => Promise<unknown>) | null> = {
  项目管理: (ask) => ask(childProjectList, { ...rows, networkStatus: [] }),
  项目物资管理: (ask) => ask(getAppTaskCount, { engineerId: '' }),
  施工日志: (ask) => ask(engineerWorkLogGetLogCount, time as never),
  返修记录: (ask) => ask(searchProductMaintenance, rows as never),
  财经数据: (ask) => ask(getDataBoardDetail, months as never),
  结算单: (ask) => ask(settlementList, { ...rows, keyword: '', conditionCode: '' }),
  服务投标: (ask) => ask(serviceBidList, rows),
  服务评价: (ask) => ask(supplierBarData),
  每周一考: (ask) => ask(getexamList, rows),
  保险: (ask) => ask(insurancePage, rows as never),
  视频会议: (ask) => ask(getMeetingList, { meetQueryType: '1' } as never),
  辅材商城: null,
  工程相机: null,
  知行阁: null,
  晴川严选: null,
  内部任务: null,
}

// The digits complete a phone number: `16` gives 13900000016. They must be two digits.
test.each(['00', '01', '02', '03', '04', '05', '06', '07', '08', '10', '16'])(
  'no tool on the workbench of %s refuses him, and the search finds what it suggests',
  async (digits) => {
    const phone = `139000000${digits}`
    const { roleId } = who(phone)!.roleList[0]!
    const ask = as(phone)
    const tools = (await ask(getToolList, { roleId, userAccount: phone })).flatMap(({ toolList }) => toolList)
    // The shortest list, for roles without orders, has three tools, so fewer means that a group
    // got lost.
    expect(tools.length).toBeGreaterThan(2)
    for (const { toolName } of tools) {
      // A tool without an entry in `FIRST` fails here, so a new tool must be added there, with
      // `null` if it has no request.
      expect(FIRST, toolName).toHaveProperty(toolName)
      // For a `null` entry the call yields `undefined`; `Promise.resolve` makes a promise of it,
      // so that `catch` can follow. The catch adds the tool's name to the message.
      await Promise.resolve(FIRST[toolName]?.(ask)).catch((error: Error) =>
        expect.fail(`${toolName}: ${error.message}`),
      )
    }
    // The first keyword is a tool's own name; the second is found only through the further search
    // words of 晴川严选. Every role tested must have both tools, and no second tool may match.
    for (const keyword of ['工程相机', '服务商城'])
      expect(await ask(appToolSearch, { keyword, roleId }), keyword).toHaveLength(1)
  },
)

type Ask = ReturnType<typeof as>
const devices = (ask: Ask) => ask(getAppDeviceList, { ...rows, keyword: '' } as never)

test.each<[string, ((ask: Ask) => Promise<unknown>)[]]>([
  [
    '00',
    [
      devices,
      (ask) => ask(supplierRadorData),
      (ask) => ask(getReportList, { supplierId: '80010001' } as never),
      (ask) => ask(getSupplierQualityGrade, { supplierId: '80010001', time: '2026/12' } as never),
      (ask) => ask(getApproveNum, {} as never),
      (ask) => ask(getOrgainTree, {}),
    ],
  ],
  ['01', [devices, (ask) => ask(engineerRadorData, {})]],
  ['02', [devices]],
  ['03', [devices]],
  ['04', [devices]],
  ['05', [devices, (ask) => ask(getAmount), (ask) => ask(getDepositStatus)]],
])('no row of 我的 refuses %s', async (digits, asked) => {
  // There is no `expect`: a request that is refused rejects, and that alone fails the test.
  for (const one of asked) await one(as(`139000000${digits}`))
})

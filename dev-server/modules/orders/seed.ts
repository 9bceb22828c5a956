/*
 * Fills the stores of projects and sites for the scenarios, and offers the author of seeded orders
 * and the numbers of the shops to other seeds. `project` and `site` turn short argument lists into
 * full records, and the function given to `seed` adds them to the stores. Shops come from one
 * table, whose order decides their numbers. Dates in texts are counted from the server's clock, so
 * they stay ahead of it.
 */
import { DAY } from '../../../src/lib/time'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { seed } from '../../scenarios'
import type { User } from '../../who'
import { STAFF } from '../people'
import { projects, sites, type Contact, type Project, type Site } from './model'

/**
 * Copies only three fields, so nothing else of the user gets into projects and orders.
 */
const contact = ({ name, phone, domainAccount }: User): Contact => ({ name, phone, account: domainAccount })

const manager = contact(STAFF.projectManager)
/** The author of the seeded orders. */
export const dispatcher = contact(STAFF.assistant)

/**
 * Notices are numbered from 1 within their project, such as XM260018-1. `more` is spread last and
 * can replace any default, as it does for `maintained` and `businessSceneCode`.
 */
const project = (
  projectCode: string,
  projectName: string,
  customerName: string,
  secondBizName: string,
  notices: string[],
  more: Partial<Project> = {},
): Project => ({
  projectCode,
  projectName,
  customerName,
  secondBizName,
  businessSceneCode: 'SCENE-INSTALL',
  manager,
  assistant: dispatcher,
  technician: contact(STAFF.checkerByVideo),
  notices: notices.map((content, index) => ({ id: `${projectCode}-${index + 1}`, content })),
  maintained: true,
  ...more,
})

/**
 * `digits` are the last two of the phone number: '01' gives 13900000201. The coordinates are
 * either both known or both null.
 */
const site = (
  networkNo: string,
  networkName: string,
  [contactName, digits]: [string, string],
  area: string[],
  address: string,
  [gpsX, gpsY]: [number, number] | [null, null],
): Site => ({
  networkNo,
  networkName,
  contact: contactName,
  contactTel: `139000002${digits}`,
  area,
  address,
  gpsX,
  gpsY,
})

/**
 * The district is appended to these two, so it is the last entry of `area`; the step for new
 * orders reads it from there.
 */
const SUZHOU = ['江苏省', '苏州市']

// The function reads `SHOPS`, which is declared further down, so it can't run before this module
// has been loaded to its end.
seed('projects', [], () => {
  // Four days from now, whatever weekday that is. It matches the deadline of four days that new
  // orders get in the steps.
  const friday = date(now() + 4 * DAY, 'M月d日')
  const all: Project[] = [
    project('XM260018', '云栖里商业广场安防改造一期', '苏州云栖里商业管理有限公司', '商业综合体', [
      `${friday}前请完成一层全部点位，二层点位等待物业开放后另行通知。`,
      '进场请走东侧货运通道，在物业服务台登记并领取施工证，晚上十点以后不得使用冲击钻。',
      '现场禁止吸烟，动火作业须提前一天申请。',
    ]),
    project(
      'XM260023',
      '锦澜便利2027年度华东区门店视频与冷链监测设备更新项目（第三批，含后仓与卸货区）',
      '锦澜便利连锁（江苏）有限公司',
      '零售门店',
      ['门店营业时间为 7:00 至 23:00，施工请避开 11:30 至 13:00 的客流高峰。'],
    ),
    project('XM260031', '昆山鹿城体育中心场馆安防升级', '昆山鹿城体育发展有限公司', '文体场馆', [], {
      maintained: false,
    }),
    project('XM250207', '震泽古镇游客中心客流统计维护', '苏州震泽文化旅游发展有限公司', '文体场馆', [], {
      businessSceneCode: 'SCENE-MAINTAIN',
    }),
  ]
  for (const one of all) projects.add(one)

  const there: Site[] = [
    site(
      'WD0001',
      '云栖里商业广场东区一层',
      ['许知远', '01'],
      [...SUZHOU, '吴中区'],
      '星湖街218号云栖里商业广场东门物业服务台',
      [120.73791, 31.27536],
    ),
    site(
      'WD0002',
      '云栖里商业广场地下停车场（B1至B3，含非机动车库及充电区）',
      ['许知远', '01'],
      [...SUZHOU, '吴中区'],
      '星湖街218号云栖里商业广场南侧地库入口',
      [120.7384, 31.27401],
    ),
    site(
      'WD0003',
      '鹿城体育中心游泳馆',
      ['石磊', '03'],
      [...SUZHOU, '昆山市'],
      '前进中路266号体育中心3号门',
      [120.98034, 31.38572],
    ),
    site('WD0004', '震泽古镇游客中心', ['费青禾', '04'], [...SUZHOU, '吴江区'], '宝塔街1号游客中心值班室', [
      null,
      null,
    ]),
    site(
      'WD0005',
      '金鸡湖环贸中心',
      ['许知远', '01'],
      [...SUZHOU, '吴中区'],
      '苏州大道西9号环贸中心南塔物业部',
      [120.68031, 31.31846],
    ),
    site(
      'WD0006',
      '公交三场车辆停保场',
      ['车队值班室', '05'],
      [...SUZHOU, '吴中区'],
      '东方大道588号停保场2号车间',
      [120.76544, 31.25908],
    ),
    ...SHOPS.map(([name, district, address, x, y], index) =>
      site(
        `WD01${String(index + 1).padStart(2, '0')}`,
        `锦澜便利${name}店`,
        ['值班店长', String(index + 10)],
        [...SUZHOU, district],
        address,
        [x, y],
      ),
    ),
  ]
  for (const one of there) sites.add(one)
})

/**
 * The position makes the number: the first shop is WD0101, the eighth WD0108, with phone digits
 * from 10 to 17, clear of the 01 to 05 above. Append new shops at the end, or the existing ones
 * change their numbers.
 */
const SHOPS: [name: string, district: string, address: string, x: number, y: number][] = [
  ['星湖街', '吴中区', '星湖街386号', 120.73621, 31.28115],
  ['独墅湖高教区翰林路', '吴中区', '翰林路12号高教区生活广场一层西侧临街', 120.72804, 31.26643],
  ['观前', '姑苏区', '太监弄28号', 120.62742, 31.31092],
  ['石路步行街', '姑苏区', '金门路99号', 120.60213, 31.31437],
  ['狮山天街', '虎丘区', '塔园路181号', 120.56477, 31.29608],
  ['木渎', '吴中区', '中山东路70号', 120.51936, 31.25862],
  ['相城大道', '相城区', '相城大道2188号', 120.63844, 31.37421],
  ['太平金澄路', '相城区', '金澄路56号', 120.68517, 31.43216],
]
/**
 * Repeats the formula used for the sites above; change both together, or these numbers lead to no
 * site.
 */
export const shopSites = SHOPS.map((_, index) => `WD01${String(index + 1).padStart(2, '0')}`)

/*
 * Shows a user which personal data is held about him and why, and exports it as a spreadsheet.
 * collectedOf builds the groups from his record, certificates, visits and files; both handlers
 * call it for the asking user himself. The list on the screen masks or counts several values, and
 * the export puts some of them in full before the same groups.
 */
import { downLoadUserInfo, getUserInfoCollectionList } from '../../../src/api/people'
import type { CollectedGroup } from '../../../src/api/records/settings'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on } from '../../on'
import type { User } from '../../who'
import { visits } from '../attendance/records'
import { downloadAddress, madeFile, storedFiles } from '../files'
import { certificatesOf } from './certificates'
import { detailOf, idCardShown } from './record'
import { OWN } from './safe'

/**
 * Zero gives an empty text instead of "0张", and the export writes 未收集 for it; 3 gives "3张".
 */
const count = (number: number, unit: string) => (number ? `${number}${unit}` : '')
/**
 * Hides the fourth to seventh digits: 13800001234 becomes 138****1234. A text that doesn't begin
 * with seven digits stays unchanged.
 */
const hidden = (phone: string) => phone.replace(/^(\d{3})\d{4}/, '$1****')

/** The data that the maker has collected about a user, with their purpose. */
function collectedOf(user: User): CollectedGroup[] {
  const detail = detailOf(user.id)
  const own = storedFiles.filter(({ owner }) => owner === user.id)
  const stays = visits.filter(({ userId }) => userId === user.id).length
  const row = (name: string, scene: string, purpose: string, content: string) => ({
    name,
    scene,
    purpose,
    content,
  })
  // The ID card counts as two photos whenever any are stored, because an application is accepted
  // only with exactly two.
  return [
    {
      name: '基本信息',
      list: [
        row('手机号', '注册、登录', '识别您的账号并保障账号安全', hidden(user.phone)),
        row('姓名', '实名认证、派工', '让服务商和客户知道由谁上门', user.name),
        row('昵称、头像', '个人资料、社区', '展示您发布的内容', detail.nickName || (detail.avatar && '头像')),
        row('学历', '个人资料', '匹配合适的项目', detail.educationalBackground ?? ''),
      ],
    },
    {
      name: '身份与资质',
      list: [
        row('身份证号', '实名认证、投保', '核实身份并购买意外保险', idCardShown(user.id)),
        row('身份证照片', '工程师认证', '核实身份', count(detail.cardPhoto ? 2 : 0, '张')),
        row('人员近照', '开工前核验', '确认由您本人作业', detail.personPhoto && '1张'),
        row('资质证书', '工程师认证', '确认您具备作业资格', count(certificatesOf(user.id).length, '份')),
        row('服务区域', '接单', '推荐您附近的订单', count(detail.areaIds.length, '个区县')),
      ],
    },
    {
      name: '使用过程中的信息',
      list: [
        row('位置', '签到、工程相机', '核实到场并写入照片水印', count(stays, '次签到')),
        row('上传的图片与文件', '作业、沟通', '形成服务记录', count(own.length, '个')),
        row('设备型号、系统版本', '应用运行', '排查故障', '自动获取'),
      ],
    },
  ]
}

on(getUserInfoCollectionList, ({ user }) => collectedOf(user))

/** The user's copy of his data, which only he can open. */
on(downLoadUserInfo, ({ user }) => {
  const detail = detailOf(user.id)
  const fileName = `个人信息_${date(now(), 'yyyyMMdd')}.xlsx`
  // The phone number appears here in full and again masked among the groups below. A certificate
  // that doesn't expire is marked 长期.
  const rows = [
    ['类别', '信息', '内容', '用途'],
    ['账号', '账号', user.domainAccount, '登录'],
    ['账号', '手机号', user.phone, '登录'],
    ['账号', '所属服务商', user.supplierName || '无', '接单'],
    ['身份', '身份证号', detail.idCard || '未收集', '核实身份'],
    ...certificatesOf(user.id).map(({ code, timeLimit }) => [
      '资质',
      '证书编号',
      `${code}（${timeLimit || '长期'}）`,
      '确认作业资格',
    ]),
    ...collectedOf(user).flatMap(({ name, list }) =>
      list.map((one) => [name, one.name, one.content || '未收集', one.purpose]),
    ),
  ]
  const file = madeFile(fileName, { excel: rows }, { owner: user.id, guarded: true, keeper: OWN })
  return { url: downloadAddress(file.attachCode), fileName }
})

/*
 * Builds sample files in memory and turns the texts of FULL and BRIEF into notices that refer to
 * them. The files come first, because the texts name them by key, as attachments or as
 * placeholders within theme and content. Then one pass over both lists gives each text an id, a
 * publish time and its filled-in content. Results depend on the clock and on the position in the
 * joined list, with nothing drawn at random.
 */
import { now } from '../../clock'
import { seed } from '../../scenarios'
import { downloadAddress, madeFile, thumbnailOf, type StoredFile } from '../files'
import type { Drawing } from '../files/drawings'
import { notices } from './notices'
import { BRIEF, FULL, type Written } from './texts'

const attachment = (file: StoredFile) => ({
  fileName: file.name,
  url: downloadAddress(file.attachCode),
  fileId: file.attachCode,
  // Pictures also have a URL for thumbnails.
  ...(file.type.startsWith('image/') && { thumbnailBaseUrl: thumbnailOf('') }),
})

const picture = (name: string, drawing: Drawing) => madeFile(name, { picture: drawing })

seed('notices', ['accounts', 'files'], () => {
  const safety = picture('高处作业防护示意图.jpg', {
    scene: 'helmet',
    title: '先防护，后作业',
    line: '安全带高挂低用',
    hue: 210,
  })
  const cabinet = picture('机柜接线检查点.png', { scene: 'cabinet', hue: 165 })
  const plan = madeFile('高处作业安全操作规程（修订版）.pdf', {
    pdf: [
      {
        title: '高处作业安全操作规程',
        text: [
          '凡在坠落高度基准面两米及以上、有可能坠落的高处进行的作业，均适用本规程。',
          '作业人员须持有效的高处作业证，身体状况良好，当日未饮酒。作业前须检查安全帽、安全带和防滑鞋。',
          '安全带应当高挂低用，挂点必须牢固，严禁挂在移动或带尖锐棱角的物件上。',
          '遇有六级以上大风、暴雨、雷电或大雾，应当立即停止作业。',
        ],
      },
      {
        title: '作业前检查表',
        text: [
          '现场负责人已到场并完成交底。',
          '作业区域已设置围挡和警示标志。',
          '梯子由专人扶持，工具已系绳。',
          '已拍摄防护用品佩戴照片并上传。',
        ],
      },
    ],
  })
  const prices = madeFile('第四季度服务价格表.xlsx', {
    excel: [
      ['任务类型', '区域', '单价（元）', '说明'],
      ['安装', '一类城市', 420, '含两小时内调试'],
      ['安装', '二类城市', 380, '含两小时内调试'],
      ['维护', '全国', 260, '单次上门'],
      ['勘测', '全国', 200, '含勘测报告'],
      ['整改', '全国', 180, '非我方原因'],
    ],
  })
  const rules = madeFile('现场交底记录填写说明.docx', {
    word: [
      {
        title: '现场交底记录填写说明',
        text: [
          '每次高处作业前，由现场负责人向全体作业人员交底，并当场填写记录。没有签字的交底视为没有交底。',
          '记录一式两份，一份留在现场，一份拍照上传到当天的工作日志。',
          '项目|填写要求',
          '作业内容|写明楼层、区域和具体工作，不写“安装”“维护”等笼统说法',
          '危险源|逐项列出，例如临边、洞口、带电部位',
          '防护措施|与危险源一一对应，写明责任人',
          '交底时间|早于第一人登高的时间',
        ],
      },
    ],
  })
  const checklist = madeFile('高处作业自查表.xlsx', {
    excel: [
      ['序号', '检查内容', '标准', '每周次数'],
      [1, '安全带外观', '无断丝、无烧痕，卡扣灵活', 5],
      [2, '安全帽', '在有效期内，下颏带完好', 5],
      [3, '人字梯', '限位绳齐全，防滑脚完好', 2],
      [4, '工具防坠绳', '每件工具一根', 5],
      [5, '作业区域围挡', '半径不小于三米，有专人看护', 5],
    ],
  })
  // The archive takes the codes of two files, so both must be made before it.
  const pack = madeFile('现场交底资料包.zip', { zip: [safety.attachCode, plan.attachCode] })

  // These keys are the names that the texts use. An unknown name throws here in the seed, as `!`
  // checks nothing at run time.
  const files: Record<string, StoredFile> = { safety, cabinet, plan, rules, checklist, prices, pack }
  const address = (name: string) => `${thumbnailOf(files[name]!.attachCode)}?w=1080&mode=3`

  const add = ({ day, theme, kinds = [], banner, attachments = [], content }: Written, index: number) => {
    const publishTime = lastTime(day, index)
    // Taken from the publish time, not from today, so a notice that falls into last year also
    // names last year.
    const year = String(new Date(publishTime).getFullYear())
    // `{year}` becomes the year, and each other `{name}` the address of that file's picture.
    const filled = (text: string) =>
      text.replace(/\{(\w+)\}/g, (_, name: string) => (name === 'year' ? year : address(name)))
    notices.add({
      id: 1001 + index,
      theme: filled(theme),
      kinds,
      publishTime,
      readBefore: 37 + ((index * 389) % 2600),
      content: filled(content),
      attachmentUrl: attachments.map((name) => attachment(files[name]!)),
      ...(banner && {
        banner: picture(`banner-${index}.jpg`, { ...banner, width: 1500, height: 700 }).attachCode,
      }),
    })
  }

  ;[...FULL, ...BRIEF].forEach(add)
})

/** The last time when this day of the year was, during office hours. */
function lastTime(day: string, index: number): number {
  const [month, date] = day.split('-').map(Number) as [number, number]
  const time = new Date(now())
  // Month and date are set together. With the month alone, the 31st of today would roll over into
  // the month after a short one.
  time.setMonth(month - 1, date)
  // Hours run from 9 to 17. Index 4 gives 9 + 20 % 9 = 11 and 68 % 60 = 8, so 11:08.
  time.setHours(9 + ((index * 5) % 9), (index * 17) % 60, 0, 0)
  if (time.getTime() > now()) time.setFullYear(time.getFullYear() - 1)
  return time.getTime()
}

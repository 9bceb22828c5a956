/*
 * Fills the store with watermark templates and photos to try the camera with. `line` and
 * `template` build records from defaults, and `keepTemplate` and `keepPhoto` store them in the
 * same way as real ones. The accounts must be seeded first, because templates and photos are
 * stored for users looked up here. Records are added from the oldest to the newest within each
 * series, with `at` or `photoTime` setting their times. A separate scenario adds several hundred
 * templates.
 */
import type { WmEntry, WmTemplate } from '../../../src/api/records/camera'
import { DAY, HOUR, MINUTE } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { scenario, seed } from '../../scenarios'
import { who, type User } from '../../who'
import { downloadAddress, madeOnce } from '../files'
import type { Drawing } from '../files/drawings'
import { VIEWS } from '../files/signs'
import { keepPhoto } from './photos'
import { keepTemplate } from './templates'

const line = (dataKey: string, dataType: number, content = '', more: Partial<WmEntry> = {}): WmEntry => ({
  dataNameKey: `field_${dataKey}`,
  dataKey,
  dataType,
  itemType: '1',
  content,
  canDisable: 1,
  canUpdate: 1,
  ...more,
})

/**
 * The title repeats the template's name. Type 30 gets light text on a dark ground and the other
 * types dark text on white, unless `more`, which is spread last, says otherwise.
 */
const template = (
  templateName: string,
  templateType: number,
  titleBg: string,
  wmTemplateContentDetailPOS: WmEntry[],
  more: Partial<WmTemplate> = {},
): WmTemplate => ({
  templateName,
  templateType,
  titleWords: templateName,
  titleWordsSize: '13',
  titleWordsColour: '#FFFFFF',
  titleBg,
  titleLogo: '',
  templateContent: '',
  wmTemplateContentDetailPOS,
  contentWordsSize: '11',
  contentWordsColour: templateType === 30 ? '#FFFFFF' : '#111111',
  contentBg: templateType === 30 ? '#1D2A44' : '#FFFFFF',
  pellucidity: '50',
  place: '0',
  sliderSize: '100',
  sliderWidth: '100',
  fileId: '',
  ...more,
})

/**
 * These lines are shared by many templates. That works because `keepTemplate` stores the lines as
 * JSON and not the objects themselves.
 */
const PLACE = line('地点', 3)
const TIME = line('时间', 7)
const PERSON = line('施工人', 9)
/**
 * `contentOf` keeps this 0, whereas a line without the field becomes enabled.
 */
const hidden = { isEnabled: 0 }
const locked = { positionLock: 1, canDisable: 0 }

const logo = (name: string, colour: string) =>
  downloadAddress(
    madeOnce(`${name}.png`, {
      svg: `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="120"><rect width="240" height="120" rx="18" fill="${colour}"/><path d="M30 88 66 32l22 34 14-20 28 42z" fill="#fff"/><text x="138" y="76" font-size="44" font-weight="700" fill="#fff" font-family="sans-serif">澄远</text></svg>`,
    }),
  )

seed('camera', ['accounts'], () => {
  // `keepTemplate` sets `isCommon` to 0 first and spreads this after it. Together with the missing
  // user, this makes a template without an owner that everybody may see.
  const common = { isCommon: 1 }
  const forAll = (...given: Parameters<typeof template>) =>
    keepTemplate(template(...given), undefined, common)
  forAll('工程记录', 10, '#267EF0', [TIME, PLACE, PERSON, line('施工内容', 8)])
  forAll('到场打卡', 30, '#12A37A', [line('时分', 6), line('日期', 5), PLACE])
  forAll('设备验收', 20, '#F0762B', [line('编号', 11, '0'), TIME, PLACE, line('验收人', 9)])
  forAll('巡检记录', 40, '#6A5AE0', [TIME, line('市区', 4), line('巡检结果', 8, '正常'), PERSON])
  const brand = { titleLogo: logo('澄远标志', '#1D6F5B') }
  forAll(
    '隐蔽工程',
    50,
    '#1D6F5B',
    [line('部位', 8, '桥架'), TIME, PLACE, line('监理', 8, '', hidden)],
    brand,
  )
  forAll('品牌施工', 60, '#D7000F', [line('专业安装 放心交付', 2), TIME, PLACE, PERSON], brand)
  forAll('安全交底', 70, '#AB6C42', [line('安全第一', 2, '', locked), TIME, PERSON, line('交底内容', 8)])
  forAll('质量整改', 80, '#559856', [line('整改前后对比', 2), line('问题', 8), TIME, PLACE], brand)
  forAll('物料到场', 90, '#638ACB', [line('编号', 11, '100'), line('物料名称', 8), TIME, PLACE], brand)
  // The colours come after the brand and replace the defaults that `template` derives from the
  // type.
  forAll('竣工留存', 100, '#000000', [TIME, line('市、区', 4), line('竣工部位', 8), PERSON], {
    ...brand,
    contentBg: '#878787',
    contentWordsColour: '#FFFFFF',
  })

  // With `isShare` and the administrator's provider, the template is visible to everybody of that
  // provider.
  const administrator = who('13900000000')!
  keepTemplate(
    template('澄远施工照片', 10, '#1D2A44', [line('苏州澄远机电', 2), TIME, PLACE, PERSON]),
    administrator,
    { isShare: 1 },
  )

  const engineer = who('13900000001')!
  // Counts down so that the newest is added last: number 40 is 45 days old and number 1 is 6 days
  // old.
  for (let count = 40; count > 0; count--)
    at(now() - (count + 5) * DAY, () => keepTemplate(ownTemplate(count), engineer))
  at(now() - 5 * DAY, () => {
    const broken = keepTemplate(template('旧版水印', 10, '#878787', [TIME]), engineer)
    // `keepTemplate` writes valid JSON, so the cut-off text can only be put in afterwards.
    // `readEntries` turns such a text into an empty list of lines.
    broken.templateContent = '[{"dataKey":"时间"'
  })

  // The days run from 20 down to today, because `photosFor` relies on the order of arrival when
  // two times are equal.
  for (const [index, user] of [engineer, who('13900000011')!].entries())
    for (let day = 20; day >= 0; day--) takePhotos(user, day, index)
})

const COLOURS = ['#267EF0', '#D7000F', '#559856', '#AB6C42', '#638ACB', '#000000']
/** What somebody takes photos of, and what he notes. */
const THINGS: [name: string, scene: Drawing['scene'], remark: string][] = [
  ['机柜', 'cabinet', '机柜门锁损坏，已拍照留存，等待物业确认后更换'],
  ['摄像机点位', 'camera', '镜头已避开逆光'],
  ['桥架与管线', 'wiring', '东侧桥架缺一段盖板'],
  [
    '弱电间接地',
    'switch',
    '接地电阻实测 2.1 欧，符合要求。走线架已按图纸固定，剩余线缆盘放在机柜底部，明日继续理线并贴标签',
  ],
  ['配电箱', 'fuses', '空开已贴标签，预留两路'],
  ['太湖湿地观景步道巡查', 'fence', ''],
]
/**
 * The last one stands for photos taken without a site or a position.
 */
const SITES = [
  { name: '星湖街机房', address: '江苏省苏州市吴中区星湖街328号', x: 120.73859, y: 31.27428 },
  { name: '昆山前进中路门店', address: '江苏省苏州市昆山市前进中路266号', x: 120.95814, y: 31.38564 },
  { name: '', address: '', x: '', y: '' },
] as const

function ownTemplate(count: number): WmTemplate {
  const [thing] = THINGS[count % THINGS.length]!
  const lines = [line('编号', 11, String(count)), line('柜号', 8, `A-${count}`), TIME, PLACE]
  // `slice(-10)` keeps the end of the name, so that the number survives: for 11, a thing of ten
  // characters loses its first two. Every fifth template is of type 20.
  return template(`${thing}${count}`.slice(-10), count % 5 ? 10 : 20, COLOURS[count % COLOURS.length]!, lines)
}

/** Adds the photos that somebody took on a day, given by the number of days ago. */
function takePhotos(user: User, day: number, index: number) {
  // Even turns belong to the first user and odd ones to the second, so no turn, and no file name
  // built from it, occurs twice.
  const turn = day * 2 + index
  // Leaves days without photos, for example turn 8, which is the first user's fourth day back.
  if (turn % 5 === 3) return
  // Turns 5, 12, 19 and so on have no site. Otherwise the first user is at the first site and the
  // second user at the second.
  const site = SITES[turn % 7 === 5 ? 2 : turn % 2]!
  const [title, scene, remark] = THINGS[turn % THINGS.length]!
  // One record has 15 photos, more than its card shows.
  const count = day === 1 && !index ? 15 : 1 + (turn % 4)
  // Today's photos start three hours ago and yesterday's 26. Even the fifteenth, 14 minutes after
  // the first, is then in the past, so `takenAt` doesn't cut its time down to now.
  const start = Math.min(now() - day * DAY, now() - HOUR) - 2 * HOUR
  // The photos of a turn differ only in file and minute, so `keepPhoto` collects them in one
  // group, or in two if the turn runs past midnight.
  for (let photo = 0; photo < count; photo++)
    keepPhoto(
      {
        photoCode: madeOnce(`随手拍${turn}-${photo + 1}.jpg`, {
          picture: {
            scene,
            view: VIEWS[photo % 3],
            hue: photo * 31,
            title,
            line: site.name || undefined,
            taken: true,
          },
        }),
        syncSupplier: turn % 4 === 1 ? 0 : 1,
        templateName: turn % 3 ? '工程记录' : '设备验收',
        remark: turn % 4 === 1 ? '' : remark,
        locationAddr: site.address,
        gpsLatitude: site.y,
        gpsLongitude: site.x,
        projectName: turn % 3 === 1 ? '苏州工业园区视频监控升级改造（二期）' : '',
        networkName: site.name,
        watermarkInfoList: [],
        wmTemplateContentDetailPOS: [],
        photoTime: start + photo * MINUTE,
      },
      '',
      user,
    )
}

/** For testing that the library opens quickly even with many templates. */
scenario('many-templates', () => {
  // One template per hour, the oldest first, so each has its own time to sort by.
  for (const [account, count] of [
    ['13900000002', 300],
    ['13900000000', 20],
  ] as const)
    for (let place = count; place > 0; place--)
      at(now() - place * HOUR, () => keepTemplate(ownTemplate(place), who(account)!))
})

import type { WmEntry } from '../../../src/api/records/camera'
import { seed } from '../../scenarios'
import { who } from '../../who'
import { keepTemplate } from './templates'

const line = (dataKey: string, dataType: number, content = '', itemType = '1'): WmEntry => ({
  dataNameKey: `field_${dataKey}`,
  dataKey,
  dataType,
  itemType,
  content,
  canDisable: 1,
  canUpdate: 1,
})

const template = (
  templateName: string,
  templateType: number,
  titleBg: string,
  wmTemplateContentDetailPOS: WmEntry[],
) => ({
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
})

const PLACE = line('地点', 3)
const TIME = line('时间', 7)
const PERSON = line('施工人', 9)

seed('camera', ['accounts'], () => {
  const common = { isCommon: 1 }
  keepTemplate(
    template('工程记录', 10, '#267EF0', [TIME, PLACE, PERSON, line('施工内容', 8)]),
    undefined,
    common,
  )
  keepTemplate(
    template('到场打卡', 30, '#12A37A', [line('时分', 6), line('日期', 5), PLACE]),
    undefined,
    common,
  )
  keepTemplate(
    template('设备验收', 20, '#F0762B', [line('编号', 11, '0'), TIME, PLACE, line('验收人', 9)]),
    undefined,
    common,
  )
  keepTemplate(
    template('巡检记录', 40, '#6A5AE0', [TIME, line('市区', 4), line('巡检结果', 8, '正常'), PERSON]),
    undefined,
    common,
  )
  const administrator = who('13900000000')!
  keepTemplate(
    template('澄远施工照片', 10, '#1D2A44', [line('苏州澄远机电', 2), TIME, PLACE, PERSON]),
    administrator,
    { isShare: 1 },
  )
})

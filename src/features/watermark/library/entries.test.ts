/*
 * Checks the short text on a template's card and the background colour made from its hex code and
 * opacity.
 */
import { expect, test } from 'vitest'
import type { WmTemplate } from '@/api/records/camera'
import { contentText, groundOf } from './entries'

const template = (more: Partial<WmTemplate>): WmTemplate => ({
  templateName: '',
  titleWords: '',
  templateContent: '',
  ...more,
})
const content = (...entries: object[]) => template({ templateContent: JSON.stringify(entries) })

// Broken JSON gives an empty text. The title and the disabled entry are left out; the first two of
// the rest get a line each, and the others share one.
test.each([
  [content(), ''],
  [template({ templateContent: '[{"dataKey"' }), ''],
  [content({ dataKey: '时间', dataValue: '10:30' }, { dataKey: '地址' }), '时间:10:30\n地址:'],
  [
    content(
      { dataKey: '标题', fieldAttrType: 0 },
      { dataKey: '时间' },
      { dataKey: '柜号', isEnabled: '0' },
      { dataKey: '地址' },
      { dataKey: '备注' },
      { dataKey: '项目名称' },
    ),
    '时间:\n地址:\n备注、项目名称',
  ],
])('a card says in short what is in its template', (given, text) => expect(contentText(given)).toBe(text))

// Three digits are expanded, and 1D2A44 becomes 29 42 68 even without '#'. Five digits fall back
// to white, and a missing opacity to 1, while '0' is kept.
test.each([
  [{ contentBg: '#FFF', pellucidity: '50' }, 'rgb(255 255 255 / 0.5)'],
  [{ contentBg: ' 1D2A44 ', pellucidity: '0' }, 'rgb(29 42 68 / 0)'],
  [{ contentBg: '#12345' }, 'rgb(255 255 255 / 1)'],
])('a ground of %o is %s', (given, colour) => expect(groundOf(template(given))).toBe(colour))

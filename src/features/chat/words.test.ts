// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import {
  hanldeMsgServerExtension,
  orderInLink,
  parseTextToArray,
  parseToText,
  readDraft,
  vaildMeeintLink,
  withMember,
  writeDraft,
} from './words'

// An image counts only if its alt is a known emoji name. A lone br in a block adds nothing,
// because the block itself already brings a line feed; hence two feeds in the last row, not three.
test.each([
  ['到了 <b>a & b', '到了 <b>a & b'],
  ['<img alt="[Smile]">好<img alt="[笑]">', '[Smile]好'],
  ['一<br>二', '一\n二'],
  ['一<div>二</div><div>三</div>', '一\n二\n三'],
  ['一<div><br></div><div>三</div>', '一\n\n三'],
])('the field %s contains the text %j', (html, text) => {
  const field = document.createElement('div')
  // The first row is typed text; innerHTML would turn its b into an element.
  if (html === text) field.textContent = html
  else field.innerHTML = html
  expect(parseToText(field)).toBe(text)
})

test.each([
  ['好[Smile][大笑]的[不是]', 'text:好 image:[Smile] image:[大笑] text:的[不是]'],
  ['', ''],
])('"%s" is split into text and emoji', (text, runs) =>
  expect(
    parseTextToArray(text)
      .map((run) => `${run.type}:${run.text}`)
      .join(' '),
  ).toBe(runs),
)

const li = { name: '李工', accountId: 'im1' }
// Strings are compared, so the order of the fields counts too. Members whose names are gone from
// the text leave an empty list, while no members at all leave out the key.
test.each([
  ['', '@李工 好', [], ''],
  ['', '@李工 好', [li], '{"AitPersonnel":[{"name":"李工","accountId":"im1","isRobot":false}]}'],
  ['', '好', [li], '{"AitPersonnel":[]}'],
  ['im9', '好', [], '{"dutyAccount":"im9"}'],
  ['im9', '好', [li], '{"AitPersonnel":[],"dutyAccount":"im9"}'],
])('at the duty desk "%s", "%s" is sent with the right extension', (dutyAccount, text, members, extension) =>
  expect(hanldeMsgServerExtension({ dutyAccount }, text, members)).toBe(extension),
)

test('a member who is mentioned twice is listed once', () => {
  const renamed = { ...li, name: '老李' }
  expect(withMember([li, { name: '王', accountId: 'im2' }], renamed).map(({ name }) => name)).toEqual([
    '王',
    '老李',
  ])
})

const page = 'https://a.cn/#/pages/page/suborder/abnormalWorkOrderDetail'
// The code ends at an ampersand or white space, and a link without #/ before the page name doesn't
// count.
test.each([
  [`${page}?orderCode=FW1&from=im`, 'FW1'],
  [`看一下 ${page}?orderCode=FW2 急`, 'FW2'],
  [`${page}?orderCode=&a=1`, ''],
  ['abnormalWorkOrderDetail?orderCode=FW3', ''],
])('the link %s leads to the order "%s"', (text, code) => expect(orderInLink(text)).toBe(code))

const link = (query: string) => `https://m.example.com/meet/${btoa(encodeURIComponent(query))}`
// No room is found if no ampersand follows rmid, if text after the coded part breaks the decoding,
// or if the meeting isn't the first link.
test.each([
  [`开会 ${link('a=1&rmid=123&t=2')}`, '123'],
  [link('rmid=123'), ''],
  [`${link('rmid=123&t=2')}?from=im`, ''],
  [`https://example.com ${link('rmid=123&t=2')}`, ''],
])('%s leads to the meeting "%s"', (text, room) => expect(vaildMeeintLink(text)).toBe(room))

test('a draft is restored with its mentions; an empty one is removed', () => {
  const draft = { inputText: '@李工 ', atMembers: [li] }
  expect(readDraft(writeDraft(draft))).toEqual(draft)
  expect(writeDraft({ inputText: ' \n', atMembers: [li] })).toBe('')
  // This isn't valid JSON, so readDraft falls back to an empty draft instead of throwing.
  expect(readDraft('half a te')).toEqual({ inputText: '', atMembers: [] })
})

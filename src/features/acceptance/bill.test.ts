/*
 * Checks the rules of the acceptance bill with small made-up sections and signings: which answers
 * are missing, what is sent, and whose signature comes next. The last test opens forms of one
 * order against the played server, where a colleague saves between two loads. It follows the
 * values through the merge into the disputes and the list of differences.
 */
import { effectScope } from 'vue'
import { beforeAll, beforeEach, expect, it, test, vi } from 'vitest'
import { getSubmitBefore, updatePdf } from '@/api/acceptance'
import type { BillField, BillSection } from '@/api/records/acceptance'
import { codeLogin } from '@/api/accounts'
import { logIn } from '@/session'
import { as } from '../../../dev-server/call'
import { reset } from '../../../dev-server/scenarios'
import { playServer, turn } from '../../../dev-server/testing'
import { gapsIn, sendable } from './answers'
import { changesIn } from './newest'
import { goOn, mayGoOn, whole, wordsOf, type Signing } from './signing'
import { sectionsOf, useBill } from './useBill'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn(), confirmBox: vi.fn() }))
vi.mock('@/platform/pages')

const field = (name: string, more: Partial<BillField> = {}): BillField => ({ name, value: name, ...more })
const section = (fields: BillField[], row: object, name = '设备'): BillSection => ({
  name,
  fields,
  values: [{ ...row }],
})

// Spaces, tabs and line breaks count as empty after trimming. Choices and pictures are missing
// even without `required`, while the column of buttons gives no gap in spite of it.
test.each([
  ['a required text with only spaces', field('备注', { required: true }), ' \t\n', true],
  ['an optional text', field('备注'), '', false],
  ['choices, which are always required', field('说明', { type: 'multi' }), [], true],
  ['pictures, which are always required', field('照片', { type: 'upload' }), [], true],
  ['the column of buttons', field('操作', { required: true }), '', false],
])('%s: missing %s', (_, one, answer, missing) => {
  expect(gapsIn([section([one], { [one.name]: answer })])).toHaveLength(missing ? 1 : 0)
  // The same answer gives no gap under this name, because `gapsIn` skips a section that `isTold`
  // picks.
  expect(gapsIn([section([one], { [one.name]: answer }, 'SOP')])).toEqual([])
})

it('is sent without the fields that only the phone needs', () => {
  const file = { attachCode: 'c1', url: '/download?attachCode=c1', name: '一.jpg', path: 'phone:/a' }
  const fields = [field('照片', { type: 'upload' }), field('操作')]
  // The empty `ss` is dropped and the file shrinks to its address. The column of buttons leaves
  // `fields`, yet its value "x" stays in the row.
  const [sent] = sendable([section(fields, { 照片: [file], 操作: 'x', ss: '', from: 'mould' })])
  expect(sent).toMatchObject({ fields: [fields[0]] })
  expect(sent!.values).toEqual([{ 照片: [file.url], 操作: 'x', from: 'mould' }])
})

const nobody: Signing = { engineer: '', customer: '', stored: '', type: '创建电子验收单' }
// The last column tells whether the user may go on without signing again; going on then asks for
// the customer's signature.
test.each<[string, Partial<Signing>, string, boolean]>([
  ['a new bill', {}, '工程师签名确认', false],
  ['the engineer has signed', { engineer: 'e' }, '用户签名确认', false],
  ['both have signed', { engineer: 'e', customer: 'c' }, '提交验收单', false],
  ['the engineer has signed an earlier round', { customer: 'c', stored: 's' }, '提交验收单', false],
  ['only the customer has ever signed', { customer: 'c' }, '工程师签名确认', false],
  ['a changed bill', { type: '修改电子验收单', stored: 's' }, '工程师重新签名确认', true],
])('%s: %s', (_, given, words, keeps) => {
  const signing = whole({ ...nobody, ...given })
  expect(wordsOf(signing)).toBe(words)
  expect(mayGoOn(signing)).toBe(keeps)
  if (keeps) expect(wordsOf(goOn(signing))).toBe('用户签名确认')
})

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
})
beforeEach(() => vi.clearAllMocks())

it('merges the changes of two people, and shows the person who signs what has changed', async () => {
  await reset()
  logIn((await codeLogin({ phone: '13900000001', verificationCode: '246810' })).data, 'code')
  const { orderCode } = (await turn('order', { site: '验收测试门店', proven: true })) as { orderCode: string }
  const opened = async () => {
    // The detached scope replaces a component and is never stopped, so the first form stays alive
    // while others open.
    const bill = effectScope(true).run(() => useBill(orderCode))!
    await vi.waitFor(() => expect(bill.sections.value[0]?.values.length).toBeTruthy())
    return bill
  }
  const rowOf = ({ sections }: ReturnType<typeof useBill>) => sections.value[0]!.values[0]!
  const first = await opened()
  // Nothing is saved here: the second form can find LT1 only in the shared draft.
  rowOf(first).serial = 'LT1'
  expect(rowOf(await opened()).serial).toBe('LT1')

  // Loaded twice, so that `read` keeps the old state while `theirs` is edited.
  const read = sectionsOf((await getSubmitBefore({ orderCode })).data)
  const theirs = sectionsOf((await getSubmitBefore({ orderCode })).data)
  const saves = (content: BillSection[]) =>
    as('13900000000')(updatePdf, {
      orderCode,
      endUserContact: '',
      endUserPhone: '',
      userSign: '',
      engineerSign: '',
      content: JSON.stringify(content),
    })
  theirs[0]!.values[0]!.state = '正常'
  await saves(theirs)
  // Only the colleague has changed `state`, so his value comes in. `serial` was changed only in
  // this draft and stays LT1.
  await first.bill.load()
  expect(rowOf(first)).toMatchObject({ serial: 'LT1', state: '正常' })
  expect(first.form.disputes).toEqual([])

  // Now both sides have changed `serial`: the user's own LT1 stays in the form, and the dispute
  // quotes the colleague's LT2.
  theirs[0]!.values[0]!.serial = 'LT2'
  await saves(theirs)
  await first.bill.load()
  expect(rowOf(first).serial).toBe('LT1')
  expect(first.form.disputes).toEqual([expect.stringContaining('同事填的是“LT2”')])

  // `read` is older than both saves, so both changes are listed, with LT2 as the stored serial.
  const now = sectionsOf((await getSubmitBefore({ orderCode })).data)
  expect(changesIn(read, now)).toEqual([
    expect.stringContaining('序列号：“LT2”'),
    expect.stringContaining('运行状态：“正常”'),
  ])
}, 30_000)

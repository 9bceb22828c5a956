/*
 * Checks the rules of the application form: the age in an identity number, the first message for
 * an incomplete form, and the systems that can photograph a face. The form tests start from
 * `whole`, which lacks nothing, and spoil a field or two per row.
 */
import { expect, it } from 'vitest'
import { canTakeFace, getAgeFromIdCard, lacksOf, type Form } from './rules'

// Ages are counted in whole months on 15 March 2027. Whoever was born on 15 March 2009 has 216
// months and is 18; born a day later, he has 215 and is still 17.
it.each([
  ['18 today', '320500200903150006', 18],
  ['18 tomorrow', '320500200903160006', 17],
  ['last day at 59', '320500196703160006', 59],
  ['15 digits are of the last century', '320500800101001', 47],
  ['born this year', '320500202701010006', 0],
  ['not born yet', '320500202801010006', undefined],
  ['an impossible day rolls over', '320500198002300006', 47],
  ['17 characters', '32050019800101000', undefined],
  ['letters', '3205001980O1010006', undefined],
])('age: %s', (_, idCard, age) => {
  expect(getAgeFromIdCard(idCard, new Date(2027, 2, 15))).toBe(age)
})

/**
 * The area needs its third level: the row whose area stops at the second one counts as having no
 * district.
 */
const whole: Form = {
  name: '甲',
  idCard: '320500198001010006',
  front: { attachCode: 'a', url: '', name: '' },
  back: { attachCode: 'b', url: '', name: '' },
  photo: { code: 'c', url: '' },
  crimeStatus: 0,
  crimeRecord: '',
  invitation: 'CY',
  certificates: [],
  areas: [
    { id: '32', value: '', children: [{ id: '3205', value: '', children: [{ id: '320506', value: '' }] }] },
  ],
}
const all = { photo: true, invitation: true, areas: true }

// Each row holds its changes to the form, its changes to what is asked, and the expected message;
// undefined means that nothing is missing.
it.each<[string, Partial<Form>, Partial<typeof all>, string | undefined]>([
  ['nothing missing', {}, {}, undefined],
  [
    'too old',
    { idCard: '320500193001010006' },
    {},
    '添加失败，您的信息不符合接单工程师要求。如有疑问，请联系客服',
  ],
  ['the first of several missing fields', { back: null, invitation: '' }, {}, '请上传身份证照片'],
  ['no photo', { photo: { code: '', url: '' } }, {}, '请上传人员近照'],
  ['no photo, on a phone that can’t take one', { photo: { code: '', url: '' } }, { photo: false }, undefined],
  ['no answer', { crimeStatus: -1 }, {}, '请选择犯罪记录'],
  ['a criminal record without a description', { crimeStatus: 1 }, {}, '请输入犯罪记录'],
  ['no invitation', { invitation: '' }, {}, '邀请码不能为空'],
  ['no invitation, where none is needed', { invitation: '' }, { invitation: false }, undefined],
  [
    'a city without districts',
    { areas: [{ id: '32', value: '', children: [{ id: '3', value: '' }] }] },
    {},
    '请至少选择1个服务区域',
  ],
])('the form: %s', (_, more, asked, toast) => {
  // Only the first lack is compared, so the order of the form matters: with `back` and
  // `invitation` both missing, the card is reported.
  expect(lacksOf({ ...whole, ...more }, { ...all, ...asked })[0]?.toast).toBe(toast)
})

it("iPhones with an old system can't take the photo of the face", () => {
  // "15" has no minor version and is accepted, while "15.0.2" has the minor version 0 and is not.
  const versions = ['14.8', '15.0.2', '15', '15.1', '18.0']
  expect(versions.map((version) => canTakeFace('ios', version))).toEqual([false, false, true, true, true])
  expect(canTakeFace('android', '9')).toBe(true)
})

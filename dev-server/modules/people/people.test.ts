/*
 * Plays the people endpoints through the app's own API functions, while turn() takes the part of
 * whoever decides on the other side. Every test begins with freshly reset data and moves a person
 * through states in a fixed order, so most steps depend on the ones before them. The assertions
 * read both what an endpoint answers and what the server's own records then hold.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import {
  getEngineeerServiceArea,
  getzrPersonalInfo,
  checkEngineerStatus,
  checkFaceSign,
  deleteCertificate,
  perfectInformation,
  personDetail,
  saveCertificate,
  updateCertificate,
  userFaceInfoInput,
  addTempAttend,
  deleteTemp,
  updateTemp,
} from '../../../src/api/people'
import type { Application } from '../../../src/api/records/person'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { ask, logIn, playServer, turn } from '../../testing'
import { who } from '../../who'
import { storedFiles, storeFile } from '../files'
import { mayOpen } from '../files/store'
import { asAssistant, certificationsOf, engineersOf, recentPhotos } from '.'

beforeAll(() => playServer())
beforeEach(() => reset())

/**
 * The account has to exist already, because its id becomes the owner of the file. A newcomer
 * therefore logs in before the first picture or form is made for him.
 */
const picture = (account: string) =>
  storeFile({ name: 'a.jpg', bytes: new Uint8Array([1]), owner: who(account)!.id }).attachCode

const PHONE = '13911112222'
/**
 * Each call uploads new pictures, even for fields that `more` replaces, so two forms never share
 * file codes. A test that compares codes later has to keep the form it sent.
 */
const form = (more: Partial<Application> = {}): Application => ({
  userAccount: PHONE,
  name: '新来的',
  educationalBackground: '',
  educatBackPhoto: '',
  personPhoto: picture(PHONE),
  idCard: '320500199203150006',
  cardPhoto: `${picture(PHONE)},${picture(PHONE)}`,
  roleId: 'FUXL-716442',
  crimeStatus: 0,
  crimeRecord: '',
  policy: '',
  workContract: '',
  certificateAddPOList: [
    {
      certificatePhoto: picture(PHONE),
      generalDefinitionId: '6001',
      certificateTypeName: '',
      code: 'T1',
      timeLimit: '2029-06-30',
      certificateSource: 30,
      idCard: '',
    },
  ],
  areaIdList: ['320506'],
  code: 'cy8351',
  registerType: '2',
  ...more,
})

/**
 * Asks with the token of the first login instead of through as(), so each later call also shows
 * that this token still works after the application has been sent or decided.
 */
const statusOf = async (token: string) =>
  (await ask(checkEngineerStatus, { userAccount: PHONE }, { token })).data as { key: string; text: string }

// The status key runs from 1 before anything is sent, to 3 while the application waits, 2 after it
// is returned, 3 again after the second attempt and 4 once it is approved.
test('a newcomer applies, mends what was returned, and becomes an engineer of his provider', async () => {
  const { token } = await logIn(PHONE)
  const newcomer = as(PHONE)
  const admin = as('13900000000')
  const { id } = who(PHONE)!
  expect(await statusOf(token)).toMatchObject({ key: '1' })

  // Each entry spoils one field of an otherwise good form, so the message shows which check
  // refused it. The second has a birthday in 2015, and the fourth has one card photo that somebody
  // else uploaded.
  for (const [wrong, why] of [
    [{ code: 'XXXXXX' }, '邀请码'],
    [{ idCard: '320500201503150006' }, '不符合'],
    [{ idCard: '3205' }, '身份证号'],
    [{ cardPhoto: `${picture('13900000001')},${picture(PHONE)}` }, '重新上传'],
    [{ areaIdList: ['1'] }, '服务区域'],
    [{ userAccount: '13900000001' }, '本人'],
  ] satisfies [Partial<Application>, string][])
    await expect(newcomer(perfectInformation, form(wrong))).rejects.toThrow(why)
  // Still 1: none of the refused forms has left a half-made application behind.
  expect(await statusOf(token)).toMatchObject({ key: '1' })

  const sent = form()
  await newcomer(perfectInformation, sent)
  expect(await statusOf(token)).toMatchObject({ key: '3' })
  await expect(newcomer(perfectInformation, form())).rejects.toThrow('重复')
  // His documents can be opened by himself and by those who decide on his application.
  const [front] = sent.cardPhoto.split(',')
  // In order: the provider's administrator, the applicant, and two accounts without a say in this
  // application. The applicant has no provider yet, so the administrator's right rests on the
  // provider he applied to.
  const readers = ['13900000000', PHONE, '13900000001', '13900000008']
  expect(readers.map((one) => mayOpen(storedFiles.get(front)!, who(one)!.id))).toEqual([
    true,
    true,
    false,
    false,
  ])
  expect(await admin(personDetail, { userAccount: PHONE })).toMatchObject({
    idCard: sent.idCard,
    // The certificate is reviewed together with the application.
    certificateVOList: [{ code: 'T1', status: 5 }],
  })
  await expect(as('13900000001')(personDetail, { userAccount: PHONE })).rejects.toThrow('无权')

  // A step with a reason returns the application; the same step without one, further down,
  // approves it.
  await turn('step', { step: 'reviewApplication', record: id, reason: '照片反光' })
  expect(await statusOf(token)).toMatchObject({
    key: '2',
    text: expect.stringContaining('照片反光') as string,
  })
  const kept = await newcomer(personDetail, { userAccount: PHONE })
  // The form sent the invitation code as "cy8351" and it comes back in capitals, so the case of
  // what is typed doesn't matter.
  expect(kept).toMatchObject({ name: '新来的', code: 'CY8351', cardPhoto: sent.cardPhoto })
  // The certificates go back in the shape in which personDetail returned them. The check at the
  // end still finds a single T1, so sending them again adds no second copy.
  await newcomer(perfectInformation, form({ certificateAddPOList: kept.certificateVOList }))

  // Submitting doesn't log anybody out, and the role never comes from the form.
  expect(who(PHONE)!.roleList[0]!.roleDistribute).toBe('6')
  await turn('step', { step: 'reviewApplication', record: id })
  expect(await statusOf(token)).toMatchObject({ key: '4', text: expect.stringContaining('已通过') as string })
  // Logs in anew to see the role that the approval gave him, 1 in place of 6.
  const { user } = await logIn(PHONE)
  expect(user.roleList.map(({ roleDistribute }) => roleDistribute)).toEqual(['1'])
  expect(engineersOf(who('13900000000')!.supplierId)).toContainEqual(expect.objectContaining({ id }))
  expect(await newcomer(checkFaceSign)).toEqual({ isSupplier: true, isImage: true })
  // An empty account stands for the user himself.
  const { certificateVOList } = await newcomer(personDetail, { userAccount: '' })
  expect(certificateVOList).toMatchObject([{ code: 'T1', status: 1 }])
})

test('who works alone signs with the payroll partner first, and gets a provider of his own', async () => {
  const { token } = await logIn(PHONE)
  const { id } = who(PHONE)!
  const { url } = (await as(PHONE)(perfectInformation, form({ code: '', registerType: '1' })))!
  // A function, because the review is tried twice: before the signature it is answered with 不适用
  // and the status stays at 3, and after it the approval goes through.
  const review = () => turn('step', { step: 'reviewApplication', record: id })
  expect(await review()).toMatchObject({ message: expect.stringContaining('不适用') as string })
  expect(await statusOf(token)).toMatchObject({ key: '3', text: expect.stringContaining('签署') as string })
  // Only the path and query of the link are used, so the request goes to the server under test
  // whether the link is relative or absolute.
  const page = await (
    await fetch(new URL(url, 'http://localhost:3000').pathname + new URL(url, 'http://localhost:3000').search)
  ).text()
  // The page carries the body of its own signing request in its script. The test reads it from
  // there and sends it as the page would.
  await fetch('/partner/sign', { method: 'POST', body: /body: "(\w+)"/.exec(page)![1] })
  await review()
  expect(who(PHONE)).toMatchObject({ supplierName: '新来的（个体）', roleList: [{ roleDistribute: '5' }] })
})

test('a new face photo counts once somebody has looked at it', async () => {
  const account = '13900000011'
  const engineer = as(account)
  // With submit "0" the photo is merely checked, with "1" it is handed in for review. `of` names
  // the uploader, so that a picture of somebody else's can be tried.
  const photo = (submit: '0' | '1', of = account) =>
    engineer(userFaceInfoInput, {
      url: '',
      userAccount: account,
      registerType: '4',
      submit,
      token: '',
      attachCode: picture(of),
    })
  // This account is seeded without a face photo, which the whole test builds on.
  expect(await engineer(checkFaceSign)).toBe(false)
  // The failing verdict applies to the next check; the later photo('0') passes without another
  // verdict being set.
  await turn('verdict', { kind: 'face', result: 'fail' })
  await expect(photo('0')).rejects.toThrow('未识别')
  await expect(photo('1', '13900000001')).rejects.toThrow('重新拍摄')
  await photo('0')
  // A passed check alone changes nothing: the photo counts as waiting after submit "1", and as his
  // image after the review.
  expect(await engineer(checkFaceSign)).toBe(false)
  await photo('1')
  expect(await engineer(checkFaceSign)).toEqual({ isSupplier: true, isImage: false, isWaiting: true })
  // The photo just handed in is the last one, behind those that the seeds have added.
  const waiting = recentPhotos.all().at(-1)
  await turn('step', { step: 'reviewPhoto', record: waiting!.id, passed: true })
  expect(await engineer(checkFaceSign)).toEqual({ isSupplier: true, isImage: true })
})

test('a provider brings temporary engineers along, and nobody rewrites who is known', async () => {
  const admin = as('13900000000')
  const given = { phone: '13911113333', personStatus: 0, source: '0', roleCode: '', orderCode: '' }
  const id = await admin(addTempAttend, { ...given, name: '临时甲', idCard: '320500199203150006' })
  // The empty id number leaves the stored one alone, as the masked number below shows, while the
  // name is replaced.
  await admin(updateTemp, { ...given, id, engineerId: id, name: '临时乙', idCard: '' })
  const people = () => engineersOf(who('13900000000')!.supplierId).map(asAssistant)
  const one = { attendId: id, attendName: '临时乙', attendIdCard: '320**********0006', isTemp: true }
  expect(people()).toContainEqual(expect.objectContaining(one))

  const known = who('13900000001')!
  const again = { ...given, phone: known.phone, name: '别人', idCard: '320500199203150006' }
  // The phone number already belongs to an engineer, so the call answers his id instead of adding
  // a person, and his name stays as it was.
  expect(await admin(addTempAttend, again)).toBe(known.id)
  expect(known.name).toBe('陆远航')
  // Two separate limits: an account from outside may not delete this provider's people, and the
  // provider's own administrator may delete temporary engineers but not regular ones.
  await expect(as('13900000008')(deleteTemp, { engineerId: id, delType: 0 })).rejects.toThrow('本单位')
  await expect(admin(deleteTemp, { engineerId: known.id, delType: 0 })).rejects.toThrow('临时')
  await admin(deleteTemp, { engineerId: id, delType: 0 })
  expect(people().some(({ attendId }) => attendId === id)).toBe(false)
})

test('certificates belong to their owner, and areas come as a tree', async () => {
  const [one, other] = [as('13900000001'), as('13900000011')]
  const [mine] = (await one(getzrPersonalInfo))!.certificateVOList!
  // Somebody else's certificate is reported as not existing rather than as forbidden.
  await expect(other(deleteCertificate, { certificateId: mine!.id })).rejects.toThrow('不存在')
  await one(updateCertificate, { ...mine!, userAccount: '', code: 'T2' })
  // Saves a copy of the first certificate under another type. After the original is deleted, the
  // seeded second one comes first and the new one last, which the index 1 below relies on.
  await one(saveCertificate, { ...mine!, userAccount: '', generalDefinitionId: '6003' })
  await one(deleteCertificate, { certificateId: mine!.id })
  const { certificateVOList } = (await one(getzrPersonalInfo))!
  expect(certificateVOList!.map(({ name }) => name)).toEqual(['高处作业证', '焊接与热切割作业证'])
  // A certificate that he has added counts for his orders only after the maker's review.
  const names = () => certificationsOf('100001').map(({ name }) => name)
  expect(names()).toEqual(['高处作业证'])
  await turn('step', { step: 'reviewCertificate', record: certificateVOList![1]!.id })
  expect(names()).toEqual(['高处作业证', '焊接与热切割作业证'])
  const { areaInfoVOList } = await one(getEngineeerServiceArea, { userAccount: '13900000001' })
  // toMatchObject compares the length of arrays, so the empty objects still demand exactly three
  // districts, as many as the seed gives him.
  expect(areaInfoVOList).toMatchObject([
    { value: '江苏省', children: [{ value: '苏州市', children: [{ label: 3 }, {}, {}] }] },
  ])
})

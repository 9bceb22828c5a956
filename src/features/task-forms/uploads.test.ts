/*
 * Uploads the files of answers to the development server, where entries in `faults()` make uploads
 * go wrong on demand. The platform modules are mocked: reading builds a `File` from the path
 * alone, and compression returns the path unchanged. Each test starts with a reset server and a
 * fresh login. Sending writes the codes into the file objects themselves, so the tests inspect
 * those and `storedFiles`.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { FORM, type FormItem } from '@/api/records/form'
import { codeLogin } from '@/api/accounts'
import { logIn } from '@/session'
import { faults } from '../../../dev-server/faults'
import { storedFiles } from '../../../dev-server/modules/files/store'
import { reset } from '../../../dev-server/scenarios'
import { playServer } from '../../../dev-server/testing'
import { ownFile, sendFiles, sendingOf, textOf } from '@/features/media'
import { documents, sendAnswers } from './uploads'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/pages')
vi.mock('@/platform/pictures', () => ({ compressToSend: async (path: string) => path }))
vi.mock('@/platform/files', () => ({
  files: { read: async (path: string) => new File([path], path.split('/').pop()!) },
  isLocal: () => true,
}))

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
})
beforeEach(async () => {
  await reset()
  logIn((await codeLogin({ phone: '13900000001', verificationCode: '246810' })).data, 'code')
})

/**
 * Lists one name per stored file, so a picture stored twice would appear twice.
 */
const stored = () => storedFiles.filter(({ name }) => /^roof\d\.jpg$/.test(name)).map(({ name }) => name)

it('a picture whose answer got lost is sent again after a restart, and stored once', async () => {
  const feedback = [ownFile('phone:/pictures/roof1.jpg'), ownFile('phone:/pictures/roof2.jpg')]
  const item: FormItem = { type: FORM.pictures, title: '', uniqueValue: 'field1', feedback }
  // With `times: 1` only one upload is affected, so one of the two pictures keeps no `attachCode`.
  faults().push({ key: 'imgUpload', as: 'lost', times: 1 })
  expect(await sendFiles(feedback)).toBe(false)
  const failed = feedback.find((file) => !file.attachCode)!
  expect(sendingOf(failed)?.error).toBeTruthy()

  // The copy through JSON has new file objects, as after a restart, so the second attempt can't
  // depend on the identity of the old ones.
  const kept = JSON.parse(JSON.stringify(item)) as FormItem
  expect(await sendAnswers([kept])).toBeUndefined()
  expect(stored().sort()).toEqual(['roof1.jpg', 'roof2.jpg'])
  expect(JSON.parse(textOf(kept)).feedback).toEqual(
    ['roof1.jpg', 'roof2.jpg'].map((name) => ({
      attachCode: expect.stringMatching(/^\w{32}$/),
      url: expect.any(String),
      name,
    })),
  )
})

it('a film goes with what posts say of it', async () => {
  const film = ownFile('phone:/films/roof.mp4')
  // `documents` replaces the default way of sending; the film then carries a `videoId` and a cover
  // with its own code.
  expect(await sendFiles([film], documents)).toBe(true)
  const code = expect.stringMatching(/^\w{32}$/)
  expect(film).toMatchObject({ videoId: code, url: expect.any(String), cover: { attachCode: code } })
})

it('what the server refuses is named, and the form knows where it is', async () => {
  const answer = (path: string): FormItem => ({
    type: FORM.checkup,
    title: '',
    uniqueValue: path,
    feedback: { qualified: 0, feedback: '裂缝', fileList: [ownFile(`phone:/pictures/${path}`)] },
  })
  const items = [answer('roof1.jpg'), answer('roof2.jpg')]
  // Sends the first picture beforehand, so that only the second question still has a file to
  // upload when the fault is set.
  expect(await sendAnswers(items.slice(0, 1))).toBeUndefined()
  faults().push({ key: 'imgUpload', as: 'refuse', text: '图片过大' })
  expect(await sendAnswers(items)).toBe(items[1])
  // The fault was added without `times`; emptying the list ends it, and the same items can be sent
  // again.
  faults().length = 0
  expect(await sendAnswers(items)).toBeUndefined()
})

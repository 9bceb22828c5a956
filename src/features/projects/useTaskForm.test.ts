/*
 * Plays two people who fill in one task's form against the simulated server. The user's edits stay
 * unsaved while a colleague saves, then a second instance of the form stands for the restarted app
 * and merges both. Both instances save in turn, and the stored form must hold everybody's answers.
 * The steps build on each other, so their order matters.
 */
import { effectScope, nextTick } from 'vue'
import { beforeAll, expect, it, vi } from 'vitest'
import { codeLogin } from '@/api/accounts'
import { getTaskOrderDetail, operateOrderPark } from '@/api/projects'
import { ownFile } from '@/features/media'
import { logIn } from '@/session'
import { as } from '../../../dev-server/call'
import { allSteps } from '../../../dev-server/scenarios'
import { playServer } from '../../../dev-server/testing'
import { who } from '../../../dev-server/who'
import { copyOf, formOf, groupKeyOf, type Group } from './form'
import { useTaskForm } from './useTaskForm'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn(), confirmBox: vi.fn() }))
vi.mock('@/platform/pages')
vi.mock('@/platform/pictures', () => ({ compressToSend: async (path: string) => path }))
vi.mock('@/platform/files', () => ({
  files: { read: async (path: string) => new File([path], path.split('/').pop()!), remove: async () => {} },
  isLocal: () => true,
}))

// The login is itself a call to the simulated server, so the server has to run first.
beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
  logIn((await codeLogin({ phone: '13900000001', verificationCode: '246810' })).data, 'code')
})

const colleague = as('13900000011')
const step = (name: string, id: string, more: object) =>
  allSteps()
    .get(name)!
    .run(id, more as never)

/**
 * The scope owns the form's effects outside a component. It isn't stopped, so `first` stays usable
 * after `again` is opened.
 */
async function opened(orderCode: string) {
  const form = effectScope().run(() => useTaskForm(orderCode))!
  await vi.waitFor(() => expect(form.load.data).toBeTruthy())
  return form
}

it('answers and photos of two people are all there, also after a restart between them', async () => {
  const { networkNo } = step('newProject', 'XM260041', { manager: '13900000001' }) as { networkNo: string }
  const handlers = ['13900000001', '13900000011'].map((name) => who(name)!.id)
  const orderCode = step('raiseTask', networkNo, { taskTypeId: '3', handlers }) as string
  // Answers can be edited only while the task is in the working state, so it is signed first.
  await colleague(operateOrderPark, { operateType: 'sign', orderCode })

  const first = await opened(orderCode)
  first.items[0]!.feedback = '收银'
  // There is only one group yet, so the last item is that group's question for photos.
  first.items.at(-1)!.feedback = [ownFile('phone:/a.jpg')]
  first.groups.push(copyOf(first.groups[0]!, first.groups, '二层', 'mine'))
  // Lets the effects queued by these edits run before the colleague saves.
  await nextTick()

  // Meanwhile a colleague saves the form.
  const theirs = await colleague(getTaskOrderDetail, { orderCode })
  const groups: Group[] = formOf(theirs)
  groups[0]!.rightTaskItem[1]!.feedback = '1'
  groups[0]!.rightTaskItem.at(-1)!.feedback = [{ attachCode: 'b'.repeat(32), url: '', name: 'b.jpg' }]
  // Both copies are numbered from a form that ends at `group1`, so both become `group2`. The merge
  // has to renumber one, and only the copy ids "mine" and "theirs" tell them apart.
  groups.push(copyOf(groups[0]!, groups, '三层', 'theirs'))
  await colleague(operateOrderPark, {
    operateType: 'feedback',
    orderCode,
    operateOrderPark: networkNo,
    templateInfo: JSON.stringify(groups),
    feedbackInfo: '{}',
    formVersion: theirs.formVersion,
  })

  // After a restart of the app, the user's changes are merged with the newest form.
  const again = await opened(orderCode)
  // The colleague's group is already stored, so the user's new one comes after it.
  expect(again.groups.map(({ title }) => title)).toEqual(['一层', '三层', '二层'])
  // The page uses these keys to keep showing the same group.
  expect(again.groups.map(groupKeyOf)).toEqual(['group1', 'theirs', 'mine'])
  const save = (form: typeof again) =>
    form.send((given) =>
      operateOrderPark({ operateType: 'feedback', orderCode, operateOrderPark: networkNo, ...given }),
    )
  expect((await save(again)).reply?.ok).toBe(true)
  // The first page has an older form. The server refuses it, so it is merged and sent again.
  expect((await save(first)).reply?.ok).toBe(true)

  // Read as the colleague, so this checks what the server has and not the state of the user's
  // form.
  const stored = formOf(await colleague(getTaskOrderDetail, { orderCode }))
  expect(stored.map(({ title }) => title)).toEqual(['一层', '三层', '二层'])
  const [use, room, , , photos] = stored[0]!.rightTaskItem
  expect([use!.feedback, room!.feedback]).toEqual(['收银', '1'])
  // Sorted, because the test doesn't fix the order of the merged photos.
  expect((photos!.feedback as { name: string }[]).map(({ name }) => name).sort()).toEqual(['a.jpg', 'b.jpg'])

  // If the task is closed while the user writes, he sees the submitted form.
  again.items[0]!.feedback = '仓库'
  step('closeTask', orderCode, {})
  await again.load.load()
  // "仓库" was never sent: the page shows the stored answer, and `isHeld` tells that an unsaved one
  // remains.
  expect([again.items[0]!.feedback, again.isHeld]).toEqual(['收银', true])
})

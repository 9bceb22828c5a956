/*
 * One phone replaces the third of four photos while a colleague deletes the first through the API.
 * `step` reads the step anew through the colleague's login on each call, and comparing photo ids
 * from before and after shows which ones went.
 */
import { expect } from 'vitest'
import { deleteSopResult, getSopList } from '../src/api/sop'
import { addPhoto, asker, atWork } from './atWork'
import { journey } from './journey'

journey(
  'a blurred photo is taken again while a colleague deletes another one, and only the blurred one goes',
  async ({ phone, server }) => {
    const { orderCode, networkName } = await atWork(server, '松涛图书馆重拍厅')
    const colleague = await asker(server, '13900000011')
    const step = async () => {
      const tasks = await colleague.ask(getSopList, { taskNo: orderCode, feedbackType: '2' })
      return tasks.flatMap(({ itemList }) => itemList).find(({ itemName }) => itemName === '支架固定')!
    }
    const { id } = await step()
    for (const result of ['pass', 'pass', 'retake', 'pass']) {
      // The verdict is set ahead of each photo, so `retake` falls to the third.
      await server.turn('verdict', { kind: 'photo', result })
      await addPhoto(server, colleague, id)
    }
    const before = (await step()).fileList.map((file) => file.id)

    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(networkName))
    await phone.tap('继续任务')
    await phone.isAt('pages/page/suborder/sop2.0/sopWorkingReady')
    const card = phone.page.locator('[data-page$=sopWorkingReady] .item', { hasText: '支架固定' })
    const photo = card.getByRole('button', { name: '第3张' })
    await photo.tap()
    await phone.sees('画面不清晰')
    // The back key closes the photo, not the page.
    await phone.back()
    await phone.seesNot('画面不清晰')
    await photo.tap()
    await phone.sees('画面不清晰')
    // With the first photo gone, the open one moves from third to second place. A retake that went
    // by position would now replace the wrong photo.
    await colleague.ask(deleteSopResult, { id: before[0]! })
    await expect.poll(() => card.locator('.tile').count()).toBe(3)
    await phone.sees('画面不清晰')
    await phone.tap('重新上传')
    await phone.page.locator('[aria-label="拍照"]:enabled').waitFor()
    await phone.tap('拍照')

    const after = async () => (await step()).fileList.map((file) => before.indexOf(file.id))
    // The numbers are places in `before`: 0 was deleted, 2 was replaced, and the new photo's id
    // isn't in there, which gives -1.
    await expect.poll(after).toEqual([1, 3, -1])
  },
)

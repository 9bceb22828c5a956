/*
 * Redoes refused work with a photo, a video and a mark that an item doesn't apply, and follows the
 * states of two orders until both wait for feedback. Meanwhile a colleague's account changes files
 * of the same order through the API, so the phone has to cope with data that shifts under it.
 * `held`, `files` and `attached` ask the server anew on each call, so they can be polled for
 * changes the phone makes in the background.
 */
import { expect } from 'vitest'
import { getUploadInfo, uploadInfo } from '../src/api/acceptance'
import { getSopList } from '../src/api/sop'
import { subTaskList } from '../src/api/workorders'
import { addPhoto, arrive, asker } from './atWork'
import { journey } from './journey'

journey(
  'what was refused is done again, its order ends, and the first one goes on',
  async ({ phone, server }) => {
    const { ask } = await asker(server)
    const asked = { current: 1, pageSize: 1, taskTypeList: ['2400'] }
    const { list } = await ask(subTaskList, asked)
    // Relies on the server already holding an order of this type. With an empty list there is
    // nothing to take apart, and the journey stops here with an error.
    const { orderCode, workOrderCode } = list[0]!
    await arrive(ask, { orderCode, workOrderCode })
    const held = async () =>
      (await server.turn('work', { work: workOrderCode })) as { order: string; mended: string }
    expect(await held()).toMatchObject({ order: '执行中', mended: '整改中' })
    // A colleague has put a photo beside the signed bill. It stays there when the bill is signed anew.
    const sign = () => server.turn('step', { step: 'signBill', record: orderCode })
    await sign()
    const colleague = await asker(server, '13900000000')
    const billStep = async () => {
      const tasks = await colleague.ask(getSopList, { taskNo: orderCode, feedbackType: '' })
      return tasks.flatMap(({ itemList }) => itemList).find(({ itemName }) => itemName === '项目验收单')!
    }
    const files = async () => (await billStep()).fileList.map(({ id }) => id)
    await addPhoto(server, colleague, (await billStep()).id)
    const [photo] = await files()
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(/^整改/)
    await phone.tap('继续任务')
    // The bill's pages appear only after the phone has opened the task, so this has to be polled:
    // the colleague's photo and two pages make three.
    await expect.poll(async () => (await files()).length).toBe(3)
    // Leaves out the photo, which comes first, and remembers the ids of the pages that signing
    // again has to replace.
    const [, ...pages] = await files()
    await sign()

    await phone.tap(/监控画面预览/)
    await phone.sees('设备铭牌反光看不清')
    await phone.tap('下一项')
    await phone.sees(/视频 现场清理-001 整改原因/)
    await phone.back()
    // Done when no old page id is left. The next check then wants the same photo in front and two
    // other files behind it.
    await expect.poll(async () => (await files()).filter((id) => pages.includes(id))).toEqual([])
    expect(await files()).toEqual([photo, expect.anything(), expect.anything()])

    await phone.tap('拍照')
    // The button is disabled for a while after a picture, and the second one can be taken only
    // when it is enabled again.
    await phone.page.locator('[aria-label="拍照"]:enabled').waitFor()
    await phone.tap('拍照')
    await phone.isAt('pages/page/suborder/serviceManagement/rectification/recitifyDataNew')
    // Pages visited before can stay in the document with the class `unseen`, so only the page on
    // show is searched.
    const step = (name: string) => phone.page.locator('.page:not(.unseen) .item', { hasText: name })
    await step('现场清理').getByRole('button', { name: '添加' }).tap()
    await phone.tap('上传视频')
    await phone.tap('拍视频')
    await phone.tap('开始拍摄')
    // Matches 0:02 to 0:09, so at least two seconds are recorded before the stop.
    await phone.sees(/0:0[2-9] \/ 1:00/)
    await phone.tap('停止')
    await phone.tap('使用视频')
    // He still finds nothing there.
    await step('弱电箱').getByRole('button', { name: '添加' }).tap()
    await phone.tap(/^无此项内容/)
    await phone.tap('现场不涉及该作业内容')
    await phone.tap('确认标记为无此项内容')
    await phone.sees('已标记为无此项内容')

    // A colleague saves his files at the same moment: he has loaded them before.
    await phone.fillAlbum(1)
    await phone.tap('选择附件')
    await phone.tap('从相册中选择')
    await phone.tap('同意')
    await phone.sees('保存成功')
    // Holds no file, as if loaded before the phone's photo was there, so saving it takes that
    // photo off the server.
    const nothing = {
      feedBackList: [],
      files: { fileId: '', orderCode },
      templateVersion: null,
      fileVersion: null,
    }
    await colleague.ask(uploadInfo, nothing)
    const attached = async () => {
      const { feedbackDocFileVO } = await colleague.ask(getUploadInfo, { orderCode, workOrderCode })
      return feedbackDocFileVO?.feedbackDicFileInfoVO?.fileUrls?.map(({ fileName }) => fileName)
    }
    // Shows that the photo really was overwritten; without this the next check could pass although
    // nothing had happened.
    expect(await attached()).toEqual([])
    // Nothing is tapped in between: the phone must notice by itself that its photo is gone and put
    // it back within ten seconds.
    await expect.poll(attached, { timeout: 10_000 }).toEqual(['照片1.jpg'])

    await phone.back()
    await phone.sees('100%')
    await phone.tap('完成任务')
    // Products may come later.
    await phone.tap('继续提交')
    await phone.tap(/^签退 \d+:\d\d$/)
    // The phone's sign-out moves both states on, from 执行中 and 整改中 to 待反馈.
    await expect.poll(held).toMatchObject({ order: '待反馈', mended: '待反馈' })
  },
  120,
)

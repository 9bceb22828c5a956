/*
 * Takes one shop from a new project to its handover, with the administrator and the engineer on
 * separate phones. The helper step plays the maker's side on the server, and the numbers it
 * returns for the project and its tasks are needed later to accept them. The stages depend on one
 * another: a manager must have passed, then the survey is done and accepted, then the check and
 * the repair that follows from it, and only then can the shop be handed over. Besides the screens,
 * the stored survey is read through the API to see that nothing was doubled.
 */
import { readFileSync } from 'node:fs'
import { expect } from 'vitest'
import { acceptFpm, getPicResultList, getTaskOrderDetail, operateOrderPark } from '../src/api/projects'
import type { FormItem } from '../src/api/records/form'
import type { Rows } from '../src/api/records/page'
import type { FormGroup, PictureResult } from '../src/api/records/project'
import { asker } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'

const SHOP = '青禾书局双塔店'

/** The camera sees this photo. */
const seePhoto = ({ page }: Phone) =>
  page.evaluate(async (photo) => {
    const bytes = await (await fetch(`data:image/jpeg;base64,${photo}`)).blob()
    window.desk!.camera = new File([bytes], '现场.jpg', { type: 'image/jpeg' })
  }, readFileSync('tests/photo.jpg').toString('base64'))

/**
 * Starts from the workbench, so the callers have to be there first.
 */
async function openTask(phone: Phone, content: string) {
  for (const way of [/^项目管理/, SHOP, content]) await phone.tap(way)
  await phone.isAt('pages/page/suborder/projectManage/taskOrderDetail')
}

/**
 * Fills in the hours and the time of completion but doesn't submit. The button for that differs
 * from task to task and is left to the caller.
 */
async function finish(phone: Phone) {
  await phone.type('实际完成工时(h)', '3.5')
  await phone.page.getByPlaceholder('请选择').filter({ visible: true }).last().tap()
  const wheels = phone.page.getByRole('dialog', { name: '实际完成时间' })
  await wheels.getByRole('button', { name: '确定' }).tap()
  // While the dialog is open it lies over the button that the caller taps next.
  await wheels.waitFor({ state: 'hidden' })
}

journey(
  'a shop is taken over, surveyed floor by floor in a bad network, checked, mended, and handed over',
  async ({ phone: admin, another, server }) => {
    const step = (name: string, record: string, more = {}) =>
      server.turn('step', { step: name, record, ...more })
    const given = { networkName: SHOP, offeredTo: '13900000000' }
    const { networkNo } = (await step('newProject', 'XM260041', given)) as { networkNo: string }

    // The provider signs for it; the first manager doesn't pass the interview.
    await admin.logIn('00')
    await admin.tap('服务单')
    // By the whole name: the notice that has just come tells of the shop, too.
    await admin.tap(SHOP)
    await admin.isAt('pages/page/suborder/projectServiceOrder/projectServiceOrderDetail')
    await admin.tap('签收')
    await admin.sees('签收成功')
    // The first candidate must leave the post free again, as the second round begins with the same
    // button.
    for (const [name, passed] of [
      [/^迪丽努尔/, false],
      [/^陆远航/, true],
    ] as const) {
      await admin.tap('任命项目经理')
      await admin.tap('添加项目经理')
      await admin.tap(name)
      await admin.tap('确定')
      await admin.tap('确认')
      // Has to be seen before the interview. Otherwise the check below that it is gone would pass
      // even if it had never been there.
      await admin.sees('待澜图面试')
      // His page shows how it went by itself.
      await step('interview', networkNo, { passed })
      await admin.seesNot('待澜图面试')
    }

    // The engineer signs in at the shop.
    const survey = (await step('raiseTask', networkNo, { taskTypeId: '3' })) as string
    const engineer = await another()
    await engineer.logIn('01')
    await engineer.tap('工作台')
    for (const way of [/^项目管理/, SHOP, '签到', '下一步', '选择被保人', '跳过']) await engineer.tap(way)
    await engineer.tap(/^陆远航/)
    await engineer.tap(/^保存/)
    await engineer.tap('签到')
    await engineer.tap('同意并确认购买')
    await engineer.sees('操作成功')
    await engineer.sees('签退')

    // Two floors, each with its photo. Then there is no network, and the app is killed.
    await engineer.tap('逐层勘测门店，记录弱电条件。')
    await engineer.tap('签收')
    await engineer.tap('执行')
    // Must come before the first shot, as the camera gives whatever picture is set at that moment.
    // The same picture serves both floors.
    await seePhoto(engineer)
    await engineer.type('楼层用途', '收银与畅销书')
    await engineer.tap('有')
    await engineer.tap('拍照')
    await engineer.tap('同意')
    await engineer.sees('必填项都已填好')
    await engineer.tap('+ 再执行一组')
    await engineer.type('分组名称', '二层')
    await engineer.tap('确定')
    await engineer.type('楼层用途', '儿童活动区')
    await engineer.tap('有')
    // The first floor's photo was taken with a network. Only the second one has to wait on the
    // phone.
    await engineer.offline()
    await engineer.tap('拍照')
    await engineer.sees('待上传')
    // A photo that isn't uploaded yet counts as filled in, so a bad network doesn't keep him from
    // going on.
    await engineer.sees('必填项都已填好')
    await engineer.offline(false)
    await engineer.start()

    // The task was handed in, though the phone didn't hear of it.
    await engineer.tap('工作台')
    await openTask(engineer, '逐层勘测门店，记录弱电条件。')
    await engineer.tap('执行')
    await engineer.tap('二层')
    // The second floor was never saved by hand, so this text has outlived the restart on the
    // phone.
    expect(await engineer.field('楼层用途').inputValue()).toBe('儿童活动区')
    await engineer.tap('提交')
    await finish(engineer)
    // Set just before the confirmation, so that it is the answer to the submission that gets lost.
    // The next press has to end in success although the server has already heard the first.
    await engineer.losesAnswer(operateOrderPark)
    await engineer.tap('确定')
    await engineer.sees('内容已保存在手机')
    await engineer.tap('确定')
    await engineer.sees('提交成功！')

    // Each photo is there once, on its floor.
    const { ask } = await asker(server, '13900000002')
    const read = (orderCode: string) => ask(getTaskOrderDetail, { orderCode })
    const floors = JSON.parse((await read(survey)).templateInfo) as FormGroup<FormItem>[]
    // The photo is the last item of each floor. The lists have to match exactly, so a photo sent
    // twice would make a second entry and fail, and so would one on the wrong floor or without its
    // code of 32 characters.
    expect(floors.map(({ title, rightTaskItem }) => [title, rightTaskItem.at(-1)!.feedback])).toEqual([
      ['一层', [expect.objectContaining({ attachCode: expect.stringMatching(/^\w{32}$/) })]],
      ['二层', [expect.objectContaining({ attachCode: expect.stringMatching(/^\w{32}$/) })]],
    ])
    const results = await ask(getPicResultList, { networkNo, type: '1', pageNum: 1, pageSize: 20 })
    const { list } = results as Rows<PictureResult>
    expect(list.flatMap(({ imageList }) => imageList)).toHaveLength(2)
    await step('acceptTask', survey)

    // He leaves with his log, and his administrator sees how far the shop is.
    await engineer.isAt('pages/page/suborder/projectManage/taskOrderDetail')
    await engineer.back()
    for (const way of ['签退', '下一步']) await engineer.tap(way)
    await engineer.type('今日施工内容', '两层勘测完毕')
    await engineer.tap('提交并签退')
    await engineer.tap(/^签退 \d/)
    await engineer.sees('签退成功')
    await admin.tap('查看项目进度')
    await admin.tap('项目信息')
    await admin.sees('执行中')

    // A check finds something: it has to be put right before the shop is handed over.
    const check = (await step('raiseTask', networkNo, { taskTypeId: '4' })) as string
    await engineer.isAt('pages/page/suborder/projectManage/projectDetail')
    // Tried while the check is still open, in order to see the refusal.
    await engineer.tap('发起验收')
    await engineer.sees('有未完成或未关闭的任务单，不能发起验收!')
    await engineer.back()
    await engineer.tap('检查全部点位的安装质量。')
    await engineer.tap('签收')
    await engineer.tap('执行')
    await engineer.sees('支架牢固，无松动')
    // The match is exact because 合格 is also part of 不合格. Points 0 to 3 pass, and the tap at
    // position 4 fails the fifth.
    const verdicts = engineer.page.getByText('合格', { exact: true }).filter({ visible: true })
    for (let index = 0; index < 4; index++) await verdicts.nth(index).tap()
    await engineer.page.getByText('不合格', { exact: true }).filter({ visible: true }).nth(4).tap()
    await engineer.page.getByPlaceholder('请输入').filter({ visible: true }).last().fill('线头没有清走')
    await engineer.tap('提交')
    await engineer.sees('线头没有清走')
    await finish(engineer)
    await engineer.tap('确定提交')
    await engineer.sees('提交成功！')
    await step('acceptTask', check)
    await engineer.isAt('pages/page/suborder/projectManage/taskOrderDetail')
    await engineer.back()
    // Nobody raises this task by a step of its own: it appears once the failed check has been
    // accepted.
    await engineer.tap('整改质检不合格项：现场清理干净')
    await engineer.tap('签收')
    await engineer.tap('执行')
    await engineer.tap('合格')
    await engineer.tap('提交')
    await finish(engineer)
    await engineer.tap('确定')
    await engineer.sees('提交成功！')
    // The number of the repair task wasn't returned by any step, so it is read from the latest
    // request. That holds as long as nothing else of this kind is sent after the engineer's
    // submission.
    const tasks = await server.heard('operateOrderPark')
    await step('acceptTask', String(tasks.at(-1)!.data.orderCode))

    // Handed over, sent back with a remark, and handed over again.
    await engineer.isAt('pages/page/suborder/projectManage/taskOrderDetail')
    await engineer.back()
    await engineer.tap('发起验收')
    await engineer.fillAlbum(1)
    for (const way of ['上传文件', '从相册中选择', '下一步']) await engineer.tap(way)
    await engineer.sees('上传成功')
    for (const way of ['0/9', '任务内已传图片']) await engineer.tap(way)
    await engineer.page.getByRole('checkbox').first().tap()
    await engineer.tap('选中')
    await engineer.sees('1/9')
    await engineer.losesAnswer(acceptFpm)
    // The first press loses its answer and keeps the form on the phone; the second has to succeed
    // with the same content.
    for (const told of ['内容已保存在手机', '提交成功，请等待澜图项目经理验收']) {
      await engineer.page.getByRole('button', { name: '发起验收' }).last().tap()
      await engineer.sees(told)
    }
    await engineer.tap('返回项目')
    await engineer.sees('查看验收单')
    await step('acceptProject', networkNo, { passed: false, reason: '验收单缺少店长签字' })
    // The refusal was made on the server, so the page is loaded again to learn of it.
    await engineer.reload()
    await engineer.tap('发起验收')
    await engineer.sees('验收意见：验收单缺少店长签字')
    // Nothing is uploaded or chosen again: the form must still hold what was sent the first time.
    await engineer.page.getByRole('button', { name: '发起验收' }).last().tap()
    await engineer.sees('提交成功，请等待澜图项目经理验收')
    await step('acceptProject', networkNo)
  },
  420,
)

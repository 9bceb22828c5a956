/*
 * Takes two newcomers from the application form to their first order, one under a provider and one
 * on his own. Both fill in the form with papers held before the camera, are reviewed through
 * server.turn and have to log in again before they work as engineers. The first journey dwells on
 * interruptions, refusals and corrections of the form, then on being sent by the office. The
 * second goes on through the agreement, a grabbed order, the customer's rating and the wallet,
 * with the work itself done by direct calls to the server.
 */
import { expect } from 'vitest'
import { appointment } from '../src/api/orders'
import { getQRCode, subTaskList, workordercomplete } from '../src/api/workorders'
import { arrive, asker, prove } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'

const number = '13911112222'
/**
 * Kept by name because it is typed once and must be found in the form again after the restart.
 */
const idCard = '320500199203150006'

/**
 * Goes by way of 服务商工程师, for those who join a provider. Who works alone skips that step and taps
 * his own way.
 */
async function openForm(phone: Phone) {
  for (const step of ['我的', /^招募/, '服务商工程师', '立即加入']) await phone.tap(step)
}

journey(
  'a newcomer applies, mends what was returned, and is sent to his first order',
  async ({ phone, server, another }) => {
    await phone.logIn(number, { terms: true })
    await phone.sees('社区公约与隐私说明')
    await phone.tap('同意')
    await phone.seesNot('社区公约与隐私说明')
    await openForm(phone)
    await phone.tap('同意')
    await phone.type('请输入姓名', '林间晓')
    await phone.type('请输入身份证号', idCard)
    await phone.tap('点击上传身份证头像面')
    await phone.tap('拍照')
    await phone.tap('同意')

    // The camera took all the memory, and the phone closed the app.
    await phone.start()
    await openForm(phone)
    // The form fills itself some time after it opens, so the first field is polled; once it is
    // there, the name can be read at once.
    await expect.poll(() => phone.field('请输入身份证号').inputValue()).toBe(idCard)
    expect(await phone.field('请输入姓名').inputValue()).toBe('林间晓')
    for (const [side, paper] of [
      ['头像面', 'idFront'],
      ['国徽面', 'idBack'],
    ] as const) {
      // The paper has to be before the camera when the photo is taken. No consent is tapped in
      // this loop, for it was given before the restart and must have lasted.
      await phone.holdUp(paper, 'scene')
      await phone.tap(`点击上传身份证${side}`)
      await phone.tap('拍照')
      // The picture must stand in the form before the next side is begun.
      await phone.page.getByRole('img', { name: `身份证${side}` }).waitFor()
    }

    await phone.tap('拍摄人员近照')
    await phone.tap('点击拍摄')
    await phone.tap('同意')
    await phone.tap('好的')
    await phone.tap('使用这张近照')
    await phone.isAt('pages/login/PerfectInfo')
    await phone.tap('无')
    // A wrong code on purpose: nothing objects until the form is handed in.
    await phone.type('请输入邀请码', '000000')

    await phone.tap('添加证书')
    await phone.tap('同意')
    await phone.holdUp('heights', 'scene')
    await phone.tap('高处作业证')
    await phone.tap(/^点击上传证书照片/)
    await phone.tap('拍照')
    await phone.sees('证书信息识别成功，请核对后提交')
    // The reload comes after the certificate was read and before it is handed in, so its number
    // has to survive in the unfinished form.
    await phone.reload()
    await expect.poll(() => phone.field('证书编号').inputValue()).toMatch(/^T3205/)
    await phone.tap('提交给服务委托方审核')
    await phone.isAt('pages/login/PerfectInfo')
    await phone.sees('高处作业证')

    await phone.tap('添加/编辑区域')
    // Where the phone is, the province stands open already.
    const province = phone.page.getByRole('button', { name: /^江苏省/ })
    // A tap on a province that stands open would close it and hide 苏州市.
    if ((await province.getAttribute('aria-expanded')) === 'false') await phone.tap('江苏省')
    for (const area of ['苏州市', '姑苏区', '确定']) await phone.tap(area)
    await phone.sees('姑苏区')

    // Used for all four tries: with the wrong code, with the lost answer, with the repeat, and
    // after the correction.
    const handIn = async () => {
      await phone.tap('提交给委托方审核')
      await phone.tap('确定')
    }
    await handIn()
    await phone.sees('邀请码不正确，请向服务商核对后重新输入')
    const code = phone.field('请输入邀请码')
    // The refusal must also lead the user to the field that is wrong. The focus may move a little
    // later than the message, hence the poll.
    await expect.poll(() => code.evaluate((field) => field === document.activeElement)).toBe(true)
    await code.fill('cy8351')
    // It arrives, and nobody hears that it did.
    await server.turn('fault', { key: 'perfectInformation', as: 'lost' })
    await handIn()
    await phone.sees('访问失败,请确认网络连接!')
    // Without this the next answer could be lost as well. The repeat meets an application that has
    // already arrived, and must still reach the success page.
    await server.turn('fault', { clear: true })
    await handIn()
    await phone.isAt('pages/login/submitSuccess')

    // Only this one applicant has called so far, so the first call heard names him as well as a
    // later one.
    const record = (await server.heard('perfectInformation'))[0]!.user
    // With a reason the application is returned, without one it is approved.
    const review = (how = {}) => server.turn('step', { step: 'reviewApplication', record, ...how })
    const logInAgain = async (by: string) => {
      await phone.tap(by)
      await phone.isAt('pages/login/login')
      // The number is handed over as an argument because the function runs in the page, where the
      // test's variables don't exist.
      await phone.page.evaluate((number) => window.desk!.logInAs!(number, '246810'), number)
    }
    await review({ reason: '身份证头像面照片反光' })
    await logInAgain('去登录')
    await phone.isAt('pages/login/recruit')
    await phone.sees(/头像面照片反光/)
    await phone.tap('修改申请')
    await phone.sees('已退回：身份证头像面照片反光')
    // Only the returned photo is taken anew; everything else must still be in the form for it to
    // be accepted.
    await phone.holdUp('idFront', 'scene')
    await phone.tap('点击上传身份证头像面')
    await phone.tap('拍照')
    await handIn()
    await phone.isAt('pages/login/submitSuccess')

    // Whatever he is at, he needn't have seen the banner.
    await review()
    await phone.sees('您的工程师申请已通过')
    await logInAgain('重新登录')
    await phone.isAt('pages/page/workspace/engineer/index')

    // His provider finds him among the people to send.
    const office = await another()
    await office.logIn('00')
    for (const step of ['服务单', '待派工', '派工', '+ 添加执行人']) await office.tap(step)
    await office.type('工程师名称', '林间晓')
    await office.field('工程师名称').press('Enter')
    // Waits until the search has narrowed the list, or the next tap could assign somebody else.
    await office.seesNot('陆远航')
    await office.tap('指派执行人')
    await office.tap('提交工单')
    await office.sees(/工程师首次承接该项目/)
    // The first order in this project brings up a question, so 派工 has to be tapped before the
    // order is sent.
    await office.tap('派工')
    await office.isAt('pages/page/suborder/serviceManagement/serviceManagementDetails')
    // He has missed the notice, and finds the order all the same: with or without an appointment.
    await phone.start()
    await phone.tap('工单')
    await phone.page
      .locator('.order', { hasText: /待(预约|执行)/ })
      .first()
      .tap()
    await phone.isAt('pages/page/suborder/list/serviceDetails')
  },
  120,
)

journey(
  'a newcomer who works alone signs, grabs his first order, reads his first rating, and when his money comes',
  async ({ phone, server }) => {
    const own = '13911113333'
    await phone.logIn(own)
    for (const step of ['我的', /^招募/, '立即加入', '同意']) await phone.tap(step)
    await phone.type('请输入姓名', '罗远山')
    await phone.type('请输入身份证号', '320500199203150022')
    for (const [side, paper] of [
      ['头像面', 'idFront'],
      ['国徽面', 'idBack'],
    ] as const) {
      await phone.holdUp(paper, 'scene')
      await phone.tap(`点击上传身份证${side}`)
      await phone.tap('拍照')
      // The camera asks for consent at its first use only, so a tap for the second side would wait
      // in vain.
      if (paper === 'idFront') await phone.tap('同意')
      await phone.page.getByRole('img', { name: `身份证${side}` }).waitFor()
    }
    for (const step of ['拍摄人员近照', '点击拍摄', '同意', '好的', '使用这张近照', '无', '添加/编辑区域'])
      await phone.tap(step)
    for (const area of ['苏州市', '姑苏区', '确定', '保存并下一步', '同意']) await phone.tap(area)

    // He leaves the agreement unsigned, thinks about joining a provider, and signs after all.
    await phone.isAt('pages/page/webView/webView')
    // Left unsigned, the application must not be lost: after a look at the other way to join, 去签署
    // leads back to the same agreement.
    await phone.back()
    await phone.tap('服务商工程师')
    await phone.sees('立即加入')
    await phone.tap('途匠')
    await phone.tap('去签署')
    await phone.isAt('pages/page/webView/webView')
    // The agreement stands in an iframe, which locators of the page itself don't look into.
    const partner = phone.page.frameLocator('iframe')
    await partner.getByText('同意并签署').tap()
    // Going back before this appears could leave while the signature is still under way.
    await partner.getByText('签署完成').waitFor()
    await phone.back()
    await phone.sees('查看申请')

    const record = (await server.heard('perfectInformation'))[0]!.user
    await server.turn('step', { step: 'reviewApplication', record })
    await phone.tap('重新登录')
    await phone.isAt('pages/login/login')
    await phone.logIn(own)
    await phone.tap('服务单')
    await phone.page.locator('.order', { hasText: '维护' }).first().tap()
    await phone.tap('抢单')
    // The button for an appointment shows that the order is now his.
    await phone.sees(/^预约$/)

    // The work itself, and the customer's word.
    const { taskNo: orderCode } = (await server.heard('grabSubmitFn'))[0]!.data as { taskNo: string }
    const { ask } = await asker(server, own)
    await ask(appointment, { orderCode, confirmVisitTime: Date.now(), description: '', roleCode: '' })
    // He has just this one order, so the first entry of a page of one is the right one.
    const { workOrderCode } = (await ask(subTaskList, { current: 1, pageSize: 1 })).list[0]!
    await arrive(ask, { orderCode, workOrderCode })
    await prove(orderCode, server, own)
    await server.turn('step', { step: 'acceptOnline', record: orderCode })
    const again = await asker(server, own)
    await again.ask(workordercomplete, { orderCode, workOrderCode })
    const scores = ['attitude', 'profession', 'standard', 'timely', 'safety', 'coordinate', 'communication']
    // Plays the customer: the address behind the QR code gets a form with 1 for each of the seven
    // scores and a remark. They come back to the engineer below as 客户评价：1星 and the same words.
    await fetch(await again.ask(getQRCode, { code: workOrderCode }), {
      method: 'POST',
      body: new URLSearchParams([...scores.map((key) => [key, '1']), ['words', '迟到了两个小时']]),
    })

    await phone.logIn(own)
    await phone.tap('服务单')
    await phone.tap('我的服务单')
    await phone.page.locator('.order', { hasText: '待反馈' }).first().tap()
    await phone.tap('反馈提交')
    await phone.tap('提交')
    await phone.sees(/^待验收$/)
    // The branch accepts before the office, and both come before the look into the wallet.
    for (const step of ['branchAccept', 'officeAccept'])
      await server.turn('step', { step, record: orderCode })

    await phone.start()
    await phone.tap('我的')
    await phone.tap(/^消息/)
    await phone.tap('客户评价：1星')
    await phone.sees('迟到了两个小时')
    await phone.back()
    await phone.isAt('pages/page/workspace/engineer/message')
    // The second step back leaves the messages, for the wallet is reached from 我的.
    await phone.back()
    await phone.tap('我的钱包')
    await phone.sees(/起可提现/)
  },
  150,
)

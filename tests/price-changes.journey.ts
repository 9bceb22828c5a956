/*
 * Follows two changes to the amount of one order, the first asked for by the engineer and
 * corrected by his provider, the second added by the maker. The engineer and the administrator
 * work on phones of their own, a colleague sends his request straight to the API, and server.turn
 * plays the maker's part. The number of the first change ties them together: it is taken from the
 * server's answer and used again for the decisions and for the colleague's request. Each decision
 * has to be made before the screen that shows it is expected.
 */
import { expect } from 'vitest'
import { procjectChangeApply, procjectChangeCheck } from '../src/api/changes'
import { asker, atWork } from './atWork'
import { journey } from './journey'

journey(
  'an engineer shows his badge and asks for another amount once; his provider corrects it until it is granted, and proves what the maker adds',
  async ({ phone, another, server }) => {
    const { networkName: site, orderCode } = await atWork(server, '镇湖刺绣艺术馆')
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await phone.tap('工牌')
    await phone.sees('澜图科技认证工程师')
    await phone.sees(site)
    await phone.tap('返回')
    await phone.tap('签退')
    await phone.tap('继续签退')
    await phone.isAt('pages/page/suborder/list/addlog')
    await phone.tap('工具')
    await phone.tap('项目变更')
    await phone.isAt('pages/page/suborder/serviceManagement/projectChange')
    await phone.seesNot('变更前金额')
    await phone.tap('提交')
    await phone.sees('请选择变更原因')
    await phone.field('变更原因').tap()
    await phone.tap('实施方案')
    await phone.type('变更金额', '20.5')
    await phone.type('申请理由', '吊顶内没有桥架，需另敷设线管')
    // Nothing has been submitted yet, so the amount can only come back from what the phone has
    // kept.
    await phone.reload()
    await expect.poll(() => phone.field('变更金额').inputValue()).toBe('20.5')
    // The server hears the request, but its answer doesn't reach the phone. The second press
    // therefore repeats something that may already have been done.
    await phone.losesAnswer(procjectChangeApply)
    await phone.tap('提交')
    await phone.sees('访问失败')
    await phone.tap('提交')
    await phone.isAt('pages/page/suborder/list/addlog')

    // The server's record has the answer that the phone never got, and its data is the number of
    // the change.
    const [asked] = await server.heard('procjectChangeApply')
    const admin = await another()
    await admin.logIn('00')
    // Not the notice about it, which has just come.
    await admin.tap(/项目变更$/)
    await admin.tap(/^变更申请 \d/)
    await admin.tap(/\+¥20\.50/)
    await admin.sees('提交变更申请')
    await admin.type('变更金额', '18')
    await admin.tap('确认')
    const LIST = 'pages/page/workspace/engineer/prochange'
    await admin.isAt(LIST)
    // All three decisions concern the same change, so its number is fixed here and only the
    // verdict differs from call to call.
    const decide = (more = {}) =>
      server.turn('step', { step: 'decideAmount', record: asked!.answer!.data as string, ...more })
    await decide({ way: 'return', words: '按米计价', confirmed: 15 })
    await admin.tap(/\+¥20\.50.*\+¥18\.00.*待审核/)
    await admin.sees('按米计价')
    await admin.type('申请理由', '吊顶内没有桥架，按米敷设线管')
    // He leaves without sending, so his new reason exists only on his phone.
    await admin.back()
    // A colleague sends another amount, which comes back for the same reason.
    const { ask } = await asker(server, '13900000002')
    await ask(procjectChangeCheck, {
      changeNo: asked!.answer!.data as string,
      changeIncomeNo: asked!.answer!.data as string,
      changeOrderNo: orderCode,
      changeRemark: '实施方案',
      changeContent: '吊顶内没有桥架，需另敷设线管',
      attachCodes: '',
      costMoney: '16',
      state: 1,
    })
    await decide({ way: 'return', words: '按米计价', confirmed: 15 })
    await admin.tap(/\+¥20\.50.*\+¥16\.00.*待审核/)
    // The two fields come from different places: the amount is the colleague's 16, sent in the
    // meantime, while the reason is the one he typed and didn't send. Taking either side as a
    // whole would lose something.
    await expect.poll(() => admin.field('变更金额').inputValue()).toBe('16')
    expect(await admin.field('申请理由').inputValue()).toBe('吊顶内没有桥架，按米敷设线管')
    await admin.type('变更金额', '15')
    await admin.tap('确认')
    await admin.isAt(LIST)
    await decide()

    // The maker adds so much that it has to be proved.
    const record = (await server.turn('step', { step: 'giveChange', record: orderCode, by: 6100 })) as string
    await admin.tap(/^澜图变更/)
    await admin.tap(/\+¥6,100/)
    await admin.tap('同意')
    await admin.isAt(LIST)
    await admin.tap(/\+¥6,100/)
    // Submitted without a picture on purpose, to see the refusal. The same form is then completed
    // and sent.
    await admin.tap('提交')
    await admin.sees('请上传变更证明资料!')
    await admin.fillAlbum(1)
    await admin.tap('0/9')
    await admin.tap('从手机相册选择')
    await admin.tap('同意')
    await admin.tap('提交')
    await admin.isAt(LIST)
    await admin.sees('澜图审批中')
    await server.turn('step', { step: 'judgeChange', record })
    await admin.tap('返回')
    await admin.tap('服务单')
    await admin.tap(site)
    await admin.tap('服务详情')
    await admin.sees(/7,795/)
  },
  180,
)

/*
 * Follows an applicant from the review list to his first order, all on the administrator's phone.
 * The review is filled in, kept over a reload and sent twice because the first answer is lost.
 * Then the same man has to be found among the engineers who can be given an order.
 */
import { expect } from 'vitest'
import { engineerCheck } from '../src/api/people'
import { journey } from './journey'

journey(
  'an applicant is taken in with role, department and job, and sent to his first order',
  async ({ phone, server }) => {
    await phone.logIn('00')
    await phone.tap('我的')
    for (const step of [/人员管理/, /^待审核/, /^新增人员/]) await phone.tap(step)
    await phone.type('请输入姓名', '谭志远')
    await phone.field('请输入姓名').press('Enter')
    await phone.seesNot(/丁一/)
    await phone.tap('清空')
    // A locator is looked up anew at each use, so this one also serves after the review, when the
    // list has been opened again.
    const row = phone.page.getByRole('article').filter({ hasText: '丁一', visible: true })
    await row.getByRole('button', { name: '审核' }).tap()
    await phone.tap('审核通过并配置')
    const holds = (field: string, value: string) =>
      expect.poll(() => phone.field(field).inputValue()).toBe(value)
    await holds('维途角色', '服务工程师')
    // Sent too early on purpose: the role is filled in already, but department and job are
    // missing, so the form asks for them.
    await phone.tap('同意')
    await phone.sees('请选择配置信息')
    const choose = (field: string) => phone.page.getByLabel(field).last().tap()
    await choose('所属组织')
    await phone.tap(/^展开苏州澄远/)
    await phone.tap('展开工程交付部')
    await phone.tap('苏州区域')
    await choose('岗位')
    await phone.tap('安装工程师')
    await phone.tap('确认')

    // What was chosen outlives the app, and a lost answer takes nobody in twice.
    await phone.reload()
    await holds('所属组织', '苏州区域')
    await phone.losesAnswer(engineerCheck)
    await phone.tap('同意')
    // The server must have the first request before the second tap, or that tap wouldn't be a
    // repetition.
    await expect.poll(() => server.heard('engineerCheck')).toHaveLength(1)
    await phone.tap('同意')
    await phone.sees('操作成功')
    await phone.isAt('pages/page/personal/member/memberInfoList')
    await phone.tap(/^新增人员/)
    await row.getByText('审核通过').waitFor()

    await phone.start()
    for (const step of ['服务单', '待派工', '派工', '+ 添加执行人']) await phone.tap(step)
    await phone.type('工程师名称', '丁一')
    await phone.field('工程师名称').press('Enter')
    // Once another engineer is gone from the list the search has taken effect, and the button
    // below belongs to the right man.
    await phone.seesNot('陆远航')
    await phone.tap('指派执行人')
    await phone.tap('提交工单')
    await phone.tap('派工')
    await phone.isAt('pages/page/suborder/serviceManagement/serviceManagementDetails')
    await phone.tap('服务工单')
    await phone.sees('丁一')
  },
  150,
)

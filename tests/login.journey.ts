/*
 * Covers the ways into the app and out of it: by code, by password, without a network, as a
 * visitor, and with one or several roles. Where a user lands is judged by the page's address and
 * by the tabs below it, which tabs reads as one string. Journeys about the login itself type into
 * the form by hand, the others use phone.logIn. logOut brings a phone back to the login page, so
 * that one journey can go through several logins.
 */
import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

const login = 'pages/login/login'
/**
 * Engineers and administrators both begin here; only their tabs tell them apart.
 */
const workbench = 'pages/page/workspace/engineer/index'
const community = 'pages/page/ecologicalCommunity/ecologicalCommunity'
const residentHome = 'pages/page/onSite/projectService/projectService'
const workOrders = 'pages/page/suborder/list/index'

const tabs = async (phone: Phone) => {
  const names = await phone.page.locator('nav.tabs button').filter({ visible: true }).allInnerTexts()
  // "3 沟通" and "99+ 沟通" both become "沟通", so the expected strings don't depend on what is unread.
  return names.map((name) => name.replace(/^[\d+\s]*/, '')).join(' ') // a badge stands before its name
}

/**
 * Needs a page on which the tab 我的 is visible. 退出登录 only brings up the question, which 退出 answers.
 */
const logOut = async (phone: Phone) => {
  await phone.tap(/我的$/)
  await phone.tap('退出登录')
  await phone.tap('退出')
  await phone.isAt(login)
}

journey('a new number logs in with the code that was sent to it', async ({ phone, server }) => {
  await phone.passGuide()
  // Tapped before the terms are ticked, which must be refused before anything else.
  await phone.tap('登录')
  await phone.sees('请先阅读服务协议')

  await phone.type('请输入手机号', '138 1234')
  await phone.tap('获取验证码')
  await phone.sees('请输入有效手机号')
  // Typed with blanks, as people write it; the field must hold the bare eleven digits, as the
  // check after the restart shows.
  await phone.type('请输入手机号', '138 1234 5678')
  await phone.tap('获取验证码')
  await phone.sees(/^\d\ds重新获取$/)

  // The phone closed the app while its user looked for the message.
  await phone.start()
  // The countdown must go on after the restart rather than offer a new code. The pattern wants two
  // digits, so it has to be seen before the last ten seconds.
  await phone.sees(/^\d\ds重新获取$/)
  expect(await phone.field('请输入手机号').inputValue()).toBe('13812345678')
  // One code in all: neither the number that was too short nor the restart may have sent another.
  expect(await server.heard('phoneResetPasswordSendCode')).toHaveLength(1)

  await phone.page.getByRole('checkbox').tap()
  await phone.type('请输入验证码', '111111')
  await phone.tap('登录')
  await phone.sees('验证码错误')
  await phone.type('请输入验证码', '246810')
  // The same code still works after a wrong try, and Enter does what the button does.
  await phone.field('请输入验证码').press('Enter')
  await phone.isAt(community)
  await phone.sees('加分成功')
})

journey('a password is remembered on this phone until its user says otherwise', async ({ phone, server }) => {
  const account = '手机号/账号'
  const password = '请输入密码'
  const enter = async () => {
    // The last visible checkbox is taken because this form may show more than one, while the form
    // for a code has just one.
    await phone.page.getByRole('checkbox').filter({ visible: true }).last().tap()
    await phone.tap('登录')
  }
  await phone.passGuide()
  await phone.tap('密码登录')
  await phone.type(account, ' 13900000001 ')
  await phone.type(password, 'wrong')
  await phone.tap('记住密码')
  await enter()
  await phone.sees('账号或密码错误')
  await phone.type(password, 'Veitu_8351')
  // Not enter() again: the terms are still ticked after the failure, and a second tap would take
  // the tick away.
  await phone.tap('登录')
  await phone.isAt(workbench)
  // The wrong password made a call too, so the last one is looked at. Its account has lost the
  // blanks that were typed around it.
  const [sent] = (await server.heard('newLogin')).slice(-1)
  expect(sent!.data).toMatchObject({ userAccount: '13900000001' })

  await logOut(phone)
  await phone.tap('密码登录')
  expect(await phone.field(password).inputValue()).toBe('Veitu_8351')
  // The choice was remembered with the password, so this tap turns it off, and after the next
  // logout the field must be empty.
  await phone.tap('记住密码')
  await enter()
  await phone.isAt(workbench)

  await logOut(phone)
  await phone.tap('密码登录')
  expect(await phone.field(password).inputValue()).toBe('')
})

journey('without a network nothing that was typed is lost', async ({ phone }) => {
  await phone.passGuide()
  await phone.type('请输入手机号', '13900000001')
  await phone.type('请输入验证码', '246810')
  await phone.page.getByRole('checkbox').tap()
  await phone.offline()
  await phone.tap('登录')
  await phone.sees('访问失败,请确认网络连接!')
  await phone.offline(false)
  // Nothing is typed or ticked between the two tries, so number, code and consent must all have
  // outlasted the failure.
  await phone.tap('登录')
  await phone.isAt(workbench)
})

journey('who declines the privacy policy looks around, and finds the login under 我的', async ({ phone }) => {
  await phone.isAt('pages/init/guide')
  await phone.tap('不同意')
  await phone.tap('下一页')
  await phone.sees('现场拍照')
  await phone.tap('下一页')
  await phone.tap('开始使用')
  await phone.isAt(workbench)
  // A visitor gets neither orders nor chats among his tabs.
  expect(await tabs(phone)).toBe('工作台 社区 学习 我的')
  await phone.tap('社区')
  await phone.isAt(community)
  await phone.tap('我的')
  await phone.tap('登录 / 注册')
  await phone.isAt(login)
  await phone.tap('进入浏览模式')
  await phone.isAt(community)
})

journey('each kind of role begins on its own page, with its own tabs', async ({ phone }) => {
  const engineer = '工作台 工单 沟通 社区 学习 我的'
  const administrator = '工作台 服务单 沟通 社区 学习 我的'
  const noOrders = '社区 学习 晓问 我的'
  const centre = '社区 工作台 学习 沟通 我的'
  const kinds: [account: string, page: string, tabs: string][] = [
    ['00', workbench, administrator],
    ['01', workbench, engineer],
    ['02', workbench, administrator],
    ['03', residentHome, '首页 服务日志 问题管理 沟通 学习 我的'],
    ['04', community, noOrders],
    ['05', workbench, administrator],
    ['16', community, centre], // an engineer without orders, from outside
    ['07', community, centre],
    ['08', community, centre],
    ['09', workOrders, '工单 学习 我的'],
    ['10', community, centre],
  ]
  for (const [account, page, names] of kinds) {
    await phone.logIn(account)
    // The account stands in the comparison only so that a failure tells which row of the table it
    // was.
    expect([account, await phone.address(), await tabs(phone)]).toEqual([account, page, names])
    await logOut(phone)
  }
})

journey('who has applied to become an engineer sees his application first', async ({ phone }) => {
  await phone.passGuide()
  await phone.type('请输入手机号', '13900000006')
  await phone.type('请输入验证码', '246810')
  await phone.page.getByRole('checkbox').tap()
  await phone.tap('登录')
  await phone.isAt('pages/login/recruit')
  // Leads to 我的 and not to the login, for the applicant is logged in.
  await phone.back()
  await phone.isAt('pages/page/personal/personalCenter/index')
})

journey('an engineer who logs in where engineers are recruited stays logged in', async ({ phone }) => {
  await phone.passGuide()
  await phone.tap('进入浏览模式')
  // A visitor who taps 立即加入 is asked to log in first. An engineer has nothing to apply for, and
  // must come to his workbench instead.
  for (const step of ['我的', /^招募/, '立即加入']) await phone.tap(step)
  await phone.type('请输入手机号', '13900000001')
  await phone.type('请输入验证码', '246810')
  await phone.page.getByRole('checkbox').tap()
  await phone.tap('登录')
  await phone.isAt(workbench)
  await phone.tap('工单')
  await phone.isAt(workOrders)
})

journey('a person with several roles changes between them', async ({ phone }) => {
  await phone.logIn('12')
  await phone.tap('我的')
  await phone.tap(/^切换角色/)
  await phone.tap('服务商财务')
  // This role has no pages on the phone, so the chooser has to be opened a second time.
  await phone.sees('财务请登录PC进行操作')
  await phone.tap('确定')
  await phone.tap(/^切换角色/)
  await phone.tap('驻场工程师')
  await expect.poll(() => tabs(phone)).toMatch(/^首页 服务日志/)

  // The role that was chosen last must hold after a restart.
  await phone.start()
  await phone.isAt(residentHome)
})

journey('the community asks once for consent to its terms', async ({ phone }) => {
  await phone.logIn('01')
  await phone.tap('社区')
  await phone.sees('社区公约')
  await phone.tap('不同意')
  await phone.seesNot('社区公约')
  // Declining leads back to where he came from and isn't remembered, so the next tap asks again.
  await phone.isAt(workbench)
  await phone.tap('社区')
  await phone.sees('社区公约')
  await phone.tap('同意')
  await phone.isAt(community)
  await phone.tap('工作台')
  await phone.tap('社区')
  // Reached with no question in between, since consent was given.
  await phone.isAt(community)
})

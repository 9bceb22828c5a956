/*
 * Walks through changing a phone number, resetting a password, closing an account, accepting an
 * invitation and keeping a draft, by taps and typing as a user would. openSecurity and backTo go
 * down into the settings and up again and check where they arrive, and logInBy fills the login
 * form once that page is on top. The order of steps matters, since later checks look at what
 * earlier ones left behind.
 */
import { journey } from './journey'
import type { Phone } from './phone'

const login = 'pages/login/login'
const [centre, setting, profile] = [
  'pages/page/personal/personalCenter/index',
  'pages/page/personal/setting/setting',
  'pages/page/personal/personalInfo/personalInfo',
]
const security = 'pages/page/personal/setting/accountSecurity'

async function openSecurity(phone: Phone) {
  for (const step of ['我的', '系统设置', '账号安全管理']) await phone.tap(step)
  await phone.isAt(security)
}

/** One page after the other, down to the one that is named last. */
async function backTo(phone: Phone, ...addresses: string[]) {
  for (const address of addresses) {
    await phone.back()
    await phone.isAt(address)
  }
}

async function logInBy(phone: Phone, number: string) {
  await phone.isAt(login)
  await phone.type('请输入手机号', number)
  await phone.type('请输入验证码', '246810')
  // A tap toggles the box, so it is tapped only when empty: a second login on the same form may
  // find it ticked.
  if (!(await phone.page.getByRole('checkbox').isChecked())) await phone.page.getByRole('checkbox').tap()
  await phone.tap('登录')
}

journey('a new phone number logs in, the former one no longer does', async ({ phone }) => {
  const [former, fresh] = ['13911110001', '13911110002']
  await phone.logIn(former)
  await openSecurity(phone)
  await phone.tap('手机号')
  // This is the number that logIn('01') uses, so it belongs to another account and must be
  // refused.
  await phone.type('请输入新手机号', '13900000001')
  await phone.tap('获取验证码')
  await phone.sees('该手机号已被其他账号使用')
  await phone.type('请输入新手机号', fresh)
  await phone.tap('获取验证码')
  await phone.type('请输入验证码', '246810')
  await phone.tap('确认更换')
  await phone.isAt(security)
  await phone.sees('139****0002')

  // A restart knows the new one, too.
  await phone.start()
  await phone.putOffTerms()
  await openSecurity(phone)
  await phone.sees('139****0002')
  await backTo(phone, setting, centre)
  await phone.tap('退出登录')
  await phone.tap('退出')
  await logInBy(phone, former)
  await phone.sees('该手机号已更换')
  // Only the number is typed again; the code and the ticked box must have stayed from the refused
  // attempt.
  await phone.type('请输入手机号', fresh)
  await phone.tap('登录')
  await phone.putOffTerms()
  await phone.tap('我的')
  // The name ends like the former number, 0001 and not 0002, so the login reached the same
  // account.
  await phone.sees('用户0001')
})

journey(
  'a forgotten password is set anew by a code, and the account is closed for good',
  async ({ phone }) => {
    const [number, password] = ['13911110003', 'Xiangjian_72']
    await phone.logIn(number)
    await phone.tap('我的')
    await phone.tap('退出登录')
    await phone.tap('退出')
    await phone.tap('密码登录')
    await phone.tap('忘记密码?')
    await phone.type('请输入手机号', number)
    await phone.type('请输入验证码', '246810')
    // Lower-case letters and digits are two kinds of character, one short of the three demanded;
    // Xiangjian_72 has four.
    await phone.type('请输入新密码', 'abcd1234')
    await phone.type('请再次输入新密码', 'abcd1234')
    await phone.tap('重置密码')
    await phone.sees('至少三种')
    await phone.type('请输入新密码', password)
    await phone.type('请再次输入新密码', password)
    await phone.tap('重置密码')
    await phone.isAt('pages/login/accountLogin')
    await phone.type('手机号/账号', number)
    await phone.type('请输入密码', password)
    await phone.page.getByRole('checkbox').filter({ visible: true }).last().tap()
    await phone.tap('登录')
    await phone.putOffTerms()

    await openSecurity(phone)
    await phone.tap('注销账号')
    await phone.tap('确认注销')
    // logInBy first waits for the login page, so this also checks that closing the account leads
    // back there.
    await logInBy(phone, number)
    await phone.sees('该账号已注销')
  },
)

journey('who opens the app by a provider’s code brings the invitation along', async ({ phone, another }) => {
  await phone.logIn('00')
  await phone.tap('我的')
  await phone.tap('邀请二维码')
  await phone.sees('CY8351')

  const newcomer = await another()
  await newcomer.page.goto(`${new URL(newcomer.page.url()).origin}/?registerCode=CY8351&roleId=PSOT-000100`)
  await newcomer.passGuide()
  await logInBy(newcomer, '13911110004')
  // He reads at once who has invited him, and for what.
  await newcomer.sees(/苏州澄远机电工程技术服务有限公司邀请您加入/)
  await newcomer.sees('成为服务商工程师')
  for (const step of ['立即加入', '同意']) await newcomer.tap(step)
  await newcomer.sees('证书信息')
  await newcomer.seesNot('邀请码')
  await newcomer.sees(/申请加入：苏州澄远/)

  // So does who had looked around before.
  const visitor = await another()
  await visitor.logIn('13911110005')
  // This phone has already left the guide and is logged in, so the invitation must show without
  // either step.
  await visitor.page.goto(`${new URL(visitor.page.url()).origin}/?registerCode=CY8351`)
  await visitor.sees(/苏州澄远机电工程技术服务有限公司邀请您加入/)
})

journey(
  'clearing the cache leaves drafts alone; a consent that was taken back is asked anew',
  async ({ phone }) => {
    await phone.logIn('02')
    for (const step of ['我的', '个人资料', '学历', '大专']) await phone.tap(step)
    await backTo(phone, profile, centre)
    await phone.tap('系统设置')
    await phone.tap('清除缓存')
    await phone.tap('清除')
    await phone.sees('缓存已清除')
    await phone.tap('系统管理权限')
    await phone.tap('按功能管理权限')
    await phone.page.getByRole('switch', { name: '工单执行使用位置' }).tap()
    await backTo(phone, 'pages/page/personal/setting/jurisdiction')
    await phone.tap('权限访问记录')
    await phone.tap('位置信息')
    await phone.sees('工单执行')
    await phone.sees('已允许')

    // The first address is the list below the open record; each page on the way up is checked, so
    // a skipped one fails here.
    await backTo(
      phone,
      'pages/page/personal/setting/limitRecordList',
      'pages/page/personal/setting/jurisdiction',
      setting,
      centre,
    )
    await phone.tap('个人资料')
    await phone.tap('学历')
    // No level is picked again, so 大专 after saving can only come from the draft left before the
    // cache was cleared.
    await phone.tap('保存')
    await phone.sees('保存成功')
    await phone.sees('大专')
  },
)

/*
 * Lets two administrators open the same department before either of them submits, so both forms
 * hold its old state. Each changes another field, and the second submission must not bring back
 * the old name.
 */
import { journey } from './journey'

journey(
  'one administrator renames a department while another one closes it: it is both',
  async ({ phone, another }) => {
    const other = await another()
    await phone.logIn('00')
    await other.logIn('12')
    await other.tap('我的')
    await other.tap(/^切换角色/)
    await other.tap('服务委托方管理员')
    await other.sees('服务单')
    for (const one of [phone, other]) {
      await one.tap('我的')
      await one.tap('组织岗位')
      await one.tap('工程交付部')
      await one.tap('编辑')
      await one.isAt('pages/page/personal/organizational/editOrgain')
    }
    await other.tap('否')
    await phone.type('组织名称', '项目交付部')
    for (const one of [phone, other]) {
      await one.tap('提交')
      await one.isAt('pages/page/personal/organizational/organizationalPosition')
      await one.sees('项目交付部')
    }
    // `phone` submitted first and taps nothing more, so the other's change has to reach its open
    // list by itself.
    for (const one of [phone, other]) await one.sees('无效')
  },
  120,
)

/*
 * Lets three phones work on one survey at the same time and checks that their saves are merged
 * instead of overwriting one another. Each phone keeps its own copy of the floors and learns of
 * the others' work when it saves, so the order of the saves decides what each of them knows. A
 * save without changes is used to fetch what the others wrote. In the end the first phone must
 * show the latest text of each floor and both pictures.
 */
import { expect } from 'vitest'
import { operateOrderPark } from '../src/api/projects'
import { journey } from './journey'
import type { Phone } from './phone'

const SHOP = '青禾书局双塔店'
const SURVEY = '逐层勘测门店，记录弱电条件。'

async function openSurvey(phone: Phone) {
  for (const way of ['工作台', /^项目管理/, SHOP, SURVEY]) await phone.tap(way)
  await phone.isAt('pages/page/suborder/projectManage/taskOrderDetail')
}

async function addFloor(phone: Phone, name: string, use: string) {
  await phone.tap('+ 再执行一组')
  await phone.type('分组名称', name)
  await phone.tap('确定')
  // The dialog has to be gone before the use is typed into the form of the new floor.
  await phone.seesNot('添加分组')
  await phone.type('楼层用途', use)
}

async function save(phone: Phone) {
  await phone.tap('保存')
  await phone.sees('保存成功！')
  // Waits until the message has gone. Otherwise the next save could take this one's message for
  // its own.
  await phone.seesNot('保存成功！')
}

/** What stands on a floor as its use. */
async function useOf(phone: Phone, floor: string) {
  await phone.tap(floor)
  return phone.field('楼层用途').inputValue()
}

journey(
  'three people survey a shop floor by floor: each writes, deletes and photographs, one of them on a bad line',
  async ({ phone: first, another, server }) => {
    const step = (name: string, record: string, more = {}) =>
      server.turn('step', { step: name, record, ...more })
    const people = ['13900000001', '13900000011', '13900002101']
    const { networkNo } = (await step('newProject', 'XM260041', {
      networkName: SHOP,
      manager: people[0],
    })) as { networkNo: string }
    await step('raiseTask', networkNo, { taskTypeId: '3', handlers: people })

    const [second, third] = [await another(), await another()]
    await first.logIn('01')
    await second.logIn('11')
    await second.putOffPhoto()
    await third.logIn(people[2]!)
    await openSurvey(first)
    // One signature is enough: the other two open the task and go straight to work.
    await first.tap('签收')
    await first.tap('执行')
    for (const phone of [second, third]) {
      await openSurvey(phone)
      await phone.tap('执行')
    }

    // Each adds a floor of his own, and one photographs the ground floor.
    await addFloor(first, '二层', '儿童活动区')
    await save(first)
    await addFloor(second, '三层', '仓库')
    await second.tap('一层')
    await second.fillAlbum(2)
    await second.page.getByRole('button', { name: '0/9' }).filter({ visible: true }).last().tap()
    await second.tap('从手机相册选择')
    await second.tap('同意')
    await second.sees('2/9')
    // His copy was opened before the second floor was saved, so this save must not remove it.
    await save(second)

    // The third one's answer gets lost; then a colleague fills in the floor that he has added.
    await addFloor(third, '四层', '')
    await third.losesAnswer(operateOrderPark)
    await third.tap('保存')
    await third.sees('内容已保存在手机')
    // He has changed nothing. The save brings him the fourth floor, which reached the server
    // although its sender got no answer.
    await save(first)
    await first.tap('四层')
    await first.type('楼层用途', '办公')
    await save(first)
    await third.tap('一层')
    await third.type('楼层用途', '收银')
    // This phone still holds the fourth floor as it was before the colleague filled it in, and
    // must not put that back.
    await save(third)

    // He deletes a floor on which somebody writes just then.
    await second.tap('二层')
    // Typed but not yet saved, so the colleague can't know of it when he deletes the floor.
    await second.type('楼层用途', '儿童活动区和母婴室')
    await first.page.getByRole('tab', { name: '二层' }).tap()
    await first.tap('编辑分组')
    await first.tap('删除分组')
    await first.sees('已填写的内容会一并删除')
    await first.tap('确定')
    await first.page.getByRole('tab', { name: '二层' }).waitFor({ state: 'detached' })
    await save(first)
    await second.tap('保存')
    await second.sees('同事删除了“二层”，您填的内容还在')
    await second.tap('知道了')
    await second.seesNot('同事删除了')
    // The deleted floor returns with this save, together with what he wrote on it.
    await save(second)

    await save(first)
    for (const [floor, use] of Object.entries({
      一层: '收银',
      二层: '儿童活动区和母婴室',
      三层: '仓库',
      四层: '办公',
    }))
      expect(await useOf(first, floor)).toBe(use)
    // The pictures must still be there although another phone has since changed the text of the
    // same floor.
    await first.tap('一层')
    await first.sees('2/9')
  },
  240,
)

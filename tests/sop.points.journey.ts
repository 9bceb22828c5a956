/*
 * Takes one order through the camera point by point: two points are added, three are photographed,
 * one of them offline, and each must end up with one more photo on the server. `shoot` and
 * `switchTo` drive the phone, while `counter` asks the API under a login of its own, so the counts
 * don't rest on what the phone shows. A second phone finally looks at the number of points.
 */
import { expect } from 'vitest'
import { getAllPointList, getSopList, pointCreate } from '../src/api/sop'
import { subTaskList } from '../src/api/workorders'
import { asker } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'
import type { Server } from './server'

const site = '金鸡湖环贸中心'

/** Asks beside the phones how many photos each point has. */
async function counter(server: Server) {
  const { ask } = await asker(server, '13900000011')
  const { list } = await ask(subTaskList, {
    current: 1,
    pageSize: 10,
    keyword: site,
  })
  const { orderCode: taskNo } = list[0]!
  // The order number is fetched once and kept; the point is looked up by name on each call. That
  // is why it also works for 后厨, which is only added during the journey. A name without a match
  // throws at `points[0]!`.
  return async (name: string) => {
    const asked = { taskNo, pointName: name, current: 1, pageSize: 1 }
    const { list: points } = await ask(getAllPointList, asked)
    const tasks = await ask(getSopList, { taskNo, orderPointId: points[0]!.id })
    return tasks.flatMap(({ itemList }) => itemList.flatMap(({ fileList }) => fileList)).length
  }
}

async function shoot(phone: Phone) {
  await phone.page.locator('[aria-label="拍照"]:enabled').waitFor()
  await phone.tap('拍照')
  await phone.page.locator('[aria-label="拍照"]:enabled').waitFor()
}

async function switchTo(phone: Phone, point: string) {
  await phone.tap(/^点位：/)
  await phone.type('请输入', point)
  await phone.tap('搜索')
  await phone.page.locator('.points').getByRole('button', { name: point }).tap()
  // The button's name carries the current point, so its appearance shows that the switch has taken
  // place.
  await phone.page.getByRole('button', { name: `点位：${point}，切换` }).waitFor()
}

journey(
  'from point to point in the camera, without a network and through a restart, each photo finds its own',
  async ({ phone, another, server }) => {
    const photosAt = await counter(server)
    // The points may hold photos from the start, so the check at the end counts from here.
    const before = { 东门岗亭: await photosAt('东门岗亭'), 一层大堂: await photosAt('一层大堂') }
    server.troubled = true
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(site)
    await phone.tap('继续任务')
    await phone.sees('共计24点位')

    // Two cameras are missing in the plan. They are added once, though the first answer gets lost.
    await phone.tap('添加点位')
    // The empty line between the two names makes no point of its own: 24 becomes 26.
    await phone.type('新点位的名称', '后厨\n\n天台')
    await phone.page.route(
      `**${pointCreate.address}`,
      async (route) => {
        // The request reaches the server first, and only its answer is dropped. `times: 1` lets
        // the second 确认 through untouched.
        await route.fetch()
        await route.abort()
      },
      { times: 1 },
    )
    await phone.tap('确认')
    await expect.poll(() => server.heard('pointCreate')).toHaveLength(1)
    await phone.tap('确认')
    await phone.sees('共计26点位')

    await phone.page.locator('article', { hasText: '东门岗亭' }).getByRole('button', { name: '拍照' }).tap()
    await phone.tap('同意并使用')
    await phone.tap('同意')
    await shoot(phone)
    await switchTo(phone, '一层大堂')
    await shoot(phone)
    // The phone clears the app away while a step is shown that belongs to no point.
    await phone.tap('现场人员合影')
    await phone.reload()
    await phone.tap('支架固定')
    await phone.page.getByRole('button', { name: '点位：一层大堂，切换' }).waitFor()
    await phone.offline()
    await switchTo(phone, '后厨')
    await shoot(phone)
    // The network returns only once the page is closed, so the photo of 后厨 has to outlast the page
    // that took it.
    await phone.page.close()
    await phone.offline(false)
    await phone.start()

    await expect.poll(() => photosAt('后厨'), { timeout: 20_000 }).toBe(1)
    expect([await photosAt('东门岗亭'), await photosAt('一层大堂')]).toEqual([
      before.东门岗亭 + 1,
      before.一层大堂 + 1,
    ])
    // Three shots make three saves; a photo sent twice would make it four.
    expect(await server.heard('saveSopResult')).toHaveLength(3)

    const boss = await another()
    await boss.logIn('00')
    await boss.tap('服务单')
    await boss.tap('搜索')
    const search = boss.page.getByRole('searchbox').filter({ visible: true })
    await search.fill(site)
    await search.press('Enter')
    await boss.tap(site)
    await boss.tap('任务清单')
    await boss.tap('现场实施')
    await boss.sees('共计26点位')
  },
  150,
)

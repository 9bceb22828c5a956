/*
 * Works through the steps of an order on an engineer's phone, closes the page midway, finishes,
 * and reads the result on an administrator's phone. The test process gives the order its steps and
 * arrives through the API, so the phone can start with the task itself. What the first phone
 * typed, photographed and left open is what the second has to show.
 */
import { expect } from 'vitest'
import { arrive, asker } from './atWork'
import { journey } from './journey'

journey(
  'classic steps are worked through a restart, and the administrator reads what was handed in',
  async ({ phone, another, server }) => {
    const site = '白塘湾体育公园'
    const codes = await server.order(site)
    await server.turn('step', { step: 'classicSop', record: codes.orderCode })
    const { ask } = await asker(server)
    await arrive(ask, codes)
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(site)
    await phone.tap('继续任务')

    await phone.sees('断电与验电')
    const marks = phone.page.getByRole('checkbox', { name: /^已阅读/ })
    // `all` takes the marks present at that moment without waiting, so the step's title has to be
    // seen first.
    for (const mark of await marks.all()) {
      await mark.tap()
      // `and` matches only if this same mark is now checked, so the next tap waits until this one
      // has taken effect.
      await mark.and(phone.page.locator('[aria-checked=true]')).waitFor()
    }
    await phone.tap('下一步')

    await phone.type('旧设备现状说明', '第 7 路没有画面')
    // Listening starts before the taps, or the event could pass unheard. It is awaited only after
    // the source and the consent have been chosen.
    const chooser = phone.page.waitForEvent('filechooser')
    await phone.page.getByRole('button', { name: '0/30' }).first().tap()
    await phone.tap('从手机相册选择')
    await phone.tap('同意')
    await (await chooser).setFiles('tests/photo.jpg')
    await phone.sees('1/30')
    // Neither text nor photo was saved.
    await phone.page.close()
    await phone.start()
    await phone.tap('工单')
    await phone.tap(site)
    await phone.tap('继续任务')
    await phone.sees('1/30')
    expect(await phone.field('旧设备现状说明').inputValue()).toBe('第 7 路没有画面')
    await phone.tap('下一步')

    await phone.tap('全部通道有画面，名称和时间正确')
    await phone.tap('下一步')
    // One acceptance point was ticked and others weren't, hence the question. Confirming lets the
    // step pass, and the administrator later finds 未通过 on it.
    await phone.sees('您有验收未完成,是否确认继续提交')
    await phone.tap('确定')
    await phone.type('遗留问题与处理结果说明', '无')
    await phone.tap('结束')
    await phone.isAt('pages/page/suborder/list/acceptanceData')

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
    await boss.sees('断电与验电')
    await boss.tap('下一步')
    await boss.isAt('pages/page/suborder/serviceManagement/subOrderSopSS')
    await boss.sees('第 7 路没有画面')
    await boss.page.getByRole('button', { name: '图片1' }).filter({ visible: true }).last().waitFor()
    await boss.tap('下一步')
    await boss.sees('未通过')
    await boss.tap('下一步')
    await boss.sees('遗留问题与处理结果')
    await boss.tap('上一步')
    await boss.sees('现场自检')
  },
  150,
)

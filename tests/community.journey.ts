/*
 * Plays two visits to the community: one by somebody who agrees to the terms at once, one by
 * somebody who first says no. The first is a single chain, in which later steps lean on earlier
 * ones: the circle he joined, the author he followed and the article he read are looked for again
 * further down. Going back retraces the pages that the taps have stacked up, so an added or
 * dropped step shifts what follows.
 */
import { expect } from 'vitest'
import { journey } from './journey'

const home = 'pages/page/ecologicalCommunity/ecologicalCommunity'

journey(
  'a newcomer accepts the terms, joins a circle, reads, follows an author, and finds where to apply',
  async ({ phone, server }) => {
    await phone.logIn('13700005501', { terms: true })
    await phone.isAt(home)
    await phone.sees('澜图维途社区公约与隐私说明')
    await phone.tap('同意')
    await phone.seesNot('澜图维途社区公约与隐私说明')

    // More comes as he reads on.
    const posts = phone.page.locator(`[data-page="${home}"] .list-part`)
    // The wheel turns whatever lies under the pointer, so the pointer has to rest on the page's
    // content before the first turn.
    await phone.page.mouse.move(180, 600)
    // Scrolling is part of the poll: a round that still counts three parts or fewer pushes the
    // list on and counts again.
    await expect
      .poll(async () => {
        await phone.page.mouse.wheel(0, 3000)
        return posts.count()
      })
      .toBeGreaterThan(3)

    await phone.page.getByRole('button', { name: '圈子', exact: true }).tap()
    await phone.isAt('pages/page/ecologicalCommunity/moreCircleList')
    await phone.tap('弱电布线')
    await phone.isAt('pages/page/ecologicalCommunity/circleMain')
    await phone.tap('加入')
    await phone.sees('已加入')
    // The list below knows it, too.
    await phone.back()
    await phone.isAt('pages/page/ecologicalCommunity/moreCircleList')
    await phone.tap('我的圈子')
    await phone.sees('弱电布线')
    // A circle he hasn't joined has to be missing, or the tab would merely repeat the full list.
    await phone.seesNot('视频监控实战')
    await phone.back()

    await phone.page.getByText('搜索内容、沙龙').tap()
    await phone.type('搜索内容、沙龙', '屋面走线')
    await phone.page.keyboard.press('Enter')
    await phone.tap('屋面走线的三种固定办法')
    await phone.isAt('pages/page/knowledge/articleDetailOfFile')
    await phone.sees('加入圈子后查看')
    await phone.tap('加入圈子')
    await phone.sees(/每隔一米固定/)
    await phone.tap('陆远航')
    await phone.isAt('pages/page/ecologicalCommunity/personalHomepage')
    const follow = phone.page.getByRole('button', { name: '关注', exact: true })
    // Pages left beneath can still hold a button of this name, hence the visible ones and the last
    // of them.
    await follow.filter({ visible: true }).last().tap()
    await phone.sees('加分成功')
    await expect.poll(() => server.heard('followEngineer')).toHaveLength(1)

    for (const below of ['knowledge/articleDetailOfFile', 'ecologicalCommunity/commonSearch']) {
      await phone.back()
      await phone.isAt(`pages/page/${below}`)
      // Whatever shows the author knows it.
      await phone.sees('已关注')
    }
    // What was read once is there on a roof without signal, too.
    await phone.offline()
    await phone.tap('屋面走线的三种固定办法')
    await phone.isAt('pages/page/knowledge/articleDetailOfFile')
    await phone.sees(/每隔一米固定/)
    await phone.offline(false)
    await phone.back()
    await phone.isAt('pages/page/ecologicalCommunity/commonSearch')
    await phone.back()
    await phone.isAt(home)
    await phone.tap('我的')
    await phone.sees('招募')
  },
  120,
)

journey(
  'who declines the terms looks around, and is asked again when he wants to read',
  async ({ phone }) => {
    await phone.logIn('13700005502', { terms: true })
    await phone.sees('澜图维途社区公约与隐私说明')
    await phone.tap('不同意')
    await phone.seesNot('澜图维途社区公约与隐私说明')
    await phone.tap('视频')
    await phone.tap(/拆装演示/)
    await phone.sees('澜图维途社区公约与隐私说明')
    await phone.tap('同意')
    await phone.isAt('pages/page/knowledge/videoDetailOfFile')

    // A finger goes on where it likes.
    const time = phone.page.getByLabel('播放进度').filter({ visible: true }).first()
    // Just the size is used, because a tap's position counts from the corner of the element.
    const { width, height } = (await time.boundingBox())!
    // Four fifths along, a scale that ends at 20 would stand near 16, past the 15 asked for below.
    await time.tap({ position: { x: width * 0.8, y: height / 2 } })
    await expect.poll(async () => Number(await time.inputValue())).toBeGreaterThan(15)
  },
)

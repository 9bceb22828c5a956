/*
 * Draws a ring on a photo that has already been uploaded and checks that the marked picture
 * arrives as a second photo of the same step. `photos` asks the server what the step holds, and
 * `redOf` counts red pixels in both stored pictures. The ring is proven by how much more red the
 * marked one has.
 */
import { expect } from 'vitest'
import { account, atWork } from './atWork'
import { journey } from './journey'

/**
 * The part of the server's `work` answer that is read here: the photos lie under their step, each
 * with the code to download it by.
 */
interface Held {
  steps: { item: string; photos: { attachCode: string; by: string }[] }[]
}

/** How many pixels of a stored photo have the pen's red, and how large it is. */
async function redOf(address: string) {
  // This runs in the page, where `evaluate` sends it as text. It can use browser globals and its
  // argument, but nothing else from this module.
  const picture = await createImageBitmap(await (await fetch(address)).blob())
  const pen = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!
  pen.drawImage(picture, 0, 0)
  const { data } = pen.getImageData(0, 0, picture.width, picture.height)
  // The data has four bytes per pixel, hence the steps of 4. A pixel such as (245, 60, 50) counts;
  // pure red (255, 0, 0) doesn't, its green being 53 away.
  let red = 0
  for (let at = 0; at < data.length; at += 4)
    if (data[at]! > 230 && Math.abs(data[at + 1]! - 53) < 25 && Math.abs(data[at + 2]! - 52) < 25) red++
  return { red, width: picture.width, height: picture.height }
}

journey('a red ring on a photo that has arrived joins its step as a further photo', async (given) => {
  const { phone, server } = given
  const { workOrderCode, networkName } = await atWork(server)
  const photos = async () => {
    const { steps } = (await server.turn('work', { work: workOrderCode })) as Held
    return steps.flatMap(({ item, photos }) => photos.map((photo) => ({ item, ...photo })))
  }
  await phone.logIn('01')
  await phone.tap('工单')
  await phone.tap(new RegExp(networkName))
  await phone.tap('继续任务')
  await phone.isAt('pages/page/suborder/sop2.0/sopWorkingReady')
  await phone.tap('拍照')
  const ready = phone.page.locator('[aria-label="拍照"]:enabled')
  await ready.waitFor()
  await phone.tap('线缆穿管与标签')
  await phone.tap('拍照')
  await expect.poll(photos).toHaveLength(1)

  await phone.tap('上传列表')
  await phone.sees('已上传')
  // The phone gives the room of what has arrived back.
  await phone.page.waitForTimeout(3000)
  await phone.tap(/^标记照片/)
  await phone.tap('标记')
  await phone.sees('自由标记')
  const { x, y, width, height } = (await phone.page.getByLabel('标记区').boundingBox())!
  // Both directions use a fifth of the width as radius, which keeps the ring round in an area that
  // isn't square. Turn 0 lies at 0.7 of the width, halfway down.
  const at = (turn: number) =>
    [x + width * (0.5 + 0.2 * Math.cos(turn)), y + height / 2 + width * 0.2 * Math.sin(turn)] as const
  await phone.page.mouse.move(...at(0))
  await phone.page.mouse.down()
  // The 24 moves are 15 degrees apart, and the last ends where the pen was put down, which closes
  // the ring.
  for (let step = 1; step <= 24; step++) await phone.page.mouse.move(...at((step / 24) * 2 * Math.PI))
  await phone.page.mouse.up()
  await phone.tap('确认')
  await phone.tap('文字')
  await phone.type('请输入内容', '门锁损坏')
  await phone.reload()
  // The text was typed but not confirmed, and has to be there after the reload.
  expect(await phone.field('请输入内容').inputValue()).toBe('门锁损坏')
  await phone.tap('确认')
  await phone.tap('确定')
  await phone.isAt('pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera')

  await expect.poll(photos).toHaveLength(2)
  const [plain, marked] = await photos()
  expect(marked).toMatchObject({ item: '线缆穿管与标签', by: account })
  const look = ({ attachCode }: { attachCode: string }) =>
    phone.page.evaluate(redOf, `/api/common/cephFile/download?attachCode=${attachCode}`)
  const [before, after] = [await look(plain!), await look(marked!)]
  expect(after).toMatchObject({ width: before.width, height: before.height })
  // A ring as wide as its pen, in the photo's own pixels.
  const line = 4 * (before.width / width)
  // Circumference times pen width gives the ring's area, and 70 percent of it is enough. For that
  // same photo the radius is 240, the area about 24,100, and some 16,900 more red pixels are asked
  // for.
  expect(after.red - before.red).toBeGreaterThan(2 * Math.PI * 0.2 * before.width * line * 0.7)
})

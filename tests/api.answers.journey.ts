/*
 * Lets a phone take one photo for each habit of the server, every round with an order of its own
 * at a site named after the habit. A round passes once the server, asked directly, holds one photo
 * for that order.
 */
import { expect } from 'vitest'
import { atWork } from './atWork'
import { journey } from './journey'

journey(
  'an order is worked, whether the server leaves out what is empty, writes null for it, or texts for numbers',
  async ({ phone, server }) => {
    for (const as of ['short', 'null', 'turned']) {
      const site = `松涛图书馆 ${as}`
      const { workOrderCode: work } = await atWork(server, site)
      await server.turn('habit', { as })
      await phone.start()
      await phone.logIn('01')
      await phone.tap('工单')
      await phone.tap(site)
      await phone.tap('继续任务')
      const shutter = phone.page.locator('[aria-label="拍照"]:enabled')
      await phone.tap('拍照')
      await shutter.tap()
      // Counts over all steps of the order, so it doesn't matter which step the photo went to.
      const photos = async () => {
        const { steps } = (await server.turn('work', { work })) as { steps: { photos: object[] }[] }
        return steps.flatMap((step) => step.photos).length
      }
      await expect.poll(photos, { timeout: 20_000 }).toBe(1)
    }
  },
)

/**
 * Measures whether storage stays quick, first by many small writes and reads, then by the start of
 * a phone that holds a lot. Two phones are kept apart for this: one stays empty, the other is
 * filled through the parts page, which has to be closed before the starts are timed. Each round on
 * the parts page also waits for `saved()`, so that its pending writes don't burden the next.
 */
export default async function ({ phone, inTurn, median, figure }) {
  const [empty, full] = [await phone(), await phone()]
  const parts = await full.open('/bench/parts.html?phone=bench')
  await parts.waitForFunction(() => window.parts)

  const times = []
  for (let round = 0; round < 7; round++)
    times.push(
      await parts.evaluate(async () => {
        const { storage, saved } = window.parts
        const started = performance.now()
        for (let index = 0; index < 10_000; index++) {
          storage.set(`small ${index % 100}`, { id: index, name: '张工', done: false })
          // The keys repeat after 100, so each is overwritten again and again: round 250 writes
          // `small 50` and must read back 250, not the 150 from before.
          if (storage.get(`small ${index % 100}`).id !== index) throw new Error('Not what was written')
        }
        // Taken before `saved()`, so the time covers `set` and `get` and not the wait until all is
        // stored.
        const time = performance.now() - started
        await saved()
        return time
      }),
    )
  figure('10,000 writes and reads of small records', median(times), 500, 'ms')

  await parts.evaluate(async () => {
    const { files, storage, saved } = window.parts
    // Each text has 3,400 characters of three bytes in UTF-8, so 100 of them come to about 1 MB.
    for (let index = 0; index < 100; index++)
      storage.set(`value ${index}`, { text: '现场'.repeat(1700), index })
    await saved()
    // 5 MB in one blob, saved under 100 names, make the 500 MB. The bytes wrap at 256, so index 37
    // gives 259 and is stored as 3.
    const photo = new Blob([new Uint8Array(5e6).map((_, index) => index * 7)])
    for (let index = 0; index < 100; index++) await files.save(photo, `${index}.jpg`, 'photos')
  })
  await parts.close()
  const start = async ({ open }) => {
    const page = await open('/?phone=bench')
    // Nothing is subtracted here: `painted` answers on the clock of `performance.now()`, which
    // starts at 0 when the page begins to load.
    const time = await page.evaluate(() =>
      window.painted(() => document.querySelector('[data-page="pages/init/guide"]:not(.unseen) h1')),
    )
    await page.close()
    return time
  }
  const { filled, fresh } = await inTurn(15, { filled: () => start(full), fresh: () => start(empty) })
  figure('Start with 1 MB of values and 500 MB of files', filled / fresh, 1.1, '× an empty phone')
}

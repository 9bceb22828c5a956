/** The longest time for which the screen stands still while a large photo is made small. */
export default async function ({ phone, median, figure }) {
  const { open } = await phone()
  const page = await open('/bench/parts.html?phone=bench')
  await page.waitForFunction(() => window.parts)
  const path = await page.evaluate(async () => {
    // 4,000 by 3,000 pixels are the twelve megapixels. The many small coloured patches give the
    // JPEG detail to encode, which a plain ground would not.
    const canvas = new OffscreenCanvas(4000, 3000)
    const paint = canvas.getContext('2d')
    for (let index = 0; index < 60_000; index++) {
      paint.fillStyle = `hsl(${index % 360} 60% ${30 + (index % 50)}%)`
      paint.fillRect((index * 97) % 4000, (index * 61) % 3000, 40, 30)
    }
    const photo = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.95 })
    return window.parts.files.save(photo, 'photo.jpg', 'photos')
  })
  const pauses = []
  for (let round = 0; round < 5; round++)
    pauses.push(
      await page.evaluate(async (path) => {
        // The channel posts to itself, and the longest gap between two messages is how long the
        // main thread was blocked.
        let last = performance.now()
        let longest = 0
        const { port1, port2 } = new MessageChannel()
        port1.onmessage = () => {
          const now = performance.now()
          longest = Math.max(longest, now - last)
          last = now
          port2.postMessage(0)
        }
        port2.postMessage(0)
        const small = await window.parts.compressImg(path)
        // Stops the loop, which would otherwise go on without end and disturb the next round.
        port1.close()
        // The same path back means that nothing was compressed, so a short pause would prove
        // nothing.
        if (small === path) throw new Error('The photo was not made smaller')
        return longest
      }, path),
    )
  figure('Longest pause while a 12-megapixel photo is compressed', median(pauses), 50, 'ms')
}

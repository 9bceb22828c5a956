/** A long film on its way to the cloud: the screen never stands still for it, and it never lies in memory. */
export default async function ({ phone, server, median, figure }) {
  const post = async (address, data, token = '') => {
    const headers = { 'Content-Type': 'application/json', token }
    const answer = await fetch(server.url + address, { method: 'POST', headers, body: JSON.stringify(data) })
    return (await answer.json()).data
  }
  const person = { phone: '13900000001', verificationCode: '246810' }
  const { token } = await post('/api/wtp/app/verification/login', person)

  const { context, open } = await phone()
  const page = await open('/bench/parts.html?phone=bench')
  let round = 0
  await page.exposeFunction('getAuth', async () => {
    const asked = { fileName: `gate-${round}.mp4`, title: 'gate', module: 'ogm' }
    const address = '/api/mobile-phone-app/mobile/wikiInformation/create-upload-video-request'
    const { uploadAuth, uploadAddress, videoId } = await post(address, asked, token)
    return { UploadAuth: uploadAuth, UploadAddress: uploadAddress, VideoId: videoId }
  })
  await page.waitForFunction(() => window.parts)
  const path = await page.evaluate(() => {
    const stretch = new Blob([new Uint8Array(1_048_576).fill(7)])
    const film = new Blob(Array.from({ length: 300 }, () => stretch))
    return window.parts.files.save(film, 'gate.mp4', 'films')
  })

  const send = async (path) => {
    let last = performance.now()
    let longest = 0
    // Not as fast as can be: for so long, that alone would fill the heap.
    const clock = setInterval(() => {
      const now = performance.now()
      longest = Math.max(longest, now - last)
      last = now
    }, 5)
    await window.parts.sendFilm(path, { getAuth: window.getAuth })
    clearInterval(clock)
    return longest
  }
  const pauses = []
  for (; round < 3; round++) pauses.push(await page.evaluate(send, path))
  figure('Longest pause while a film of 300 MB is sent', median(pauses), 50, 'ms')

  // Looking at the heap stops the page, so it has a film of its own.
  const devtools = await context.newCDPSession(page)
  const heap = async () => {
    const { usedSize, backingStorageSize = 0 } = await devtools.send('Runtime.getHeapUsage')
    return (usedSize + backingStorageSize) / 1_048_576
  }
  await devtools.send('HeapProfiler.collectGarbage')
  const before = await heap()
  let most = before
  const watching = setInterval(async () => (most = Math.max(most, await heap().catch(() => 0))), 200)
  await page.evaluate(send, path)
  clearInterval(watching)
  figure('What the heap grows by meanwhile', most - before, 30, 'MB')
}

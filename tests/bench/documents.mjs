/*
 * Compares how soon the first page of a PDF appears when the file has 3 pages and when it has 300.
 * Both are made here and uploaded with a token from a login of the test's own, before the phone is
 * even opened, so neither costs any measured time. The app then opens them by the address that the
 * upload answered, and the clock stops at the first canvas.
 */
import { PDFDocument, PDFName } from 'pdf-lib'

/** A plan of so many pages, each as large as a drawing. */
async function plan(count) {
  const pdf = await PDFDocument.create()
  for (let number = 1; number <= count; number++) {
    const page = pdf.addPage([595, 842])
    // Thirty lines fit the page: the last stands at 760 - 29 × 24 = 64.
    for (let line = 0; line < 30; line++)
      page.drawText(`Page ${number}, line ${line}`, { x: 60, y: 760 - line * 24, size: 16 })
    // Random text hardly compresses, so every page really weighs something in the file. It hangs
    // on the page under a key of its own and isn't part of what is drawn.
    const detail = Array.from({ length: 5000 }, () => Math.random().toString(36).slice(2))
    page.node.set(PDFName.of('Detail'), pdf.context.register(pdf.context.stream(detail.join(''))))
  }
  return new File([await pdf.save()], `${count}.pdf`)
}

/** A long document shows its first page as soon as a short one. */
export default async function ({ phone, server, inTurn, figure }) {
  const person = JSON.stringify({ phone: '13900000001', verificationCode: '246810' })
  const send = async (address, body, headers) => {
    const answer = await fetch(server.url + address, { method: 'POST', body, headers })
    return (await answer.json()).data
  }
  const login = { 'Content-Type': 'application/json' }
  const { token } = await send('/api/wtp/app/verification/login', person, login)
  const store = async (file) => {
    // No Content-Type is given for a form: fetch has to write it itself, with the boundary between
    // the parts.
    const form = new FormData()
    form.append('file', file)
    return (await send('/api/thirdparty/cephFile/upload', form, { token })).url
  }
  const [short, long] = [await store(await plan(3)), await store(await plan(300))]

  const { open } = await phone()
  const page = await open('/bench/app.html?phone=bench')
  await page.getByText('同意', { exact: true }).tap()
  await page.waitForFunction(() => window.openPage && window.desk.logInAs)
  await page.evaluate(() => window.desk.logInAs('13900000001', '246810'))
  const read = async (url) => {
    const time = await page.evaluate(async (url) => {
      const started = performance.now()
      void window.openPage('pages/common/prePdfAndroid', { name: 'plan.pdf', url })
      return (await window.painted(() => document.querySelector('.pdf canvas'))) - started
    }, url)
    await page.goBack()
    await page.waitForTimeout(500)
    return time
  }
  const { few, many } = await inTurn(5, { few: () => read(short), many: () => read(long) })
  figure(`First page of a PDF of 300 (${many.toFixed(0)} ms)`, many / few, 1.5, '× one of 3')
}

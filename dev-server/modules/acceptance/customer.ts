/** The web page on which a customer signs who isn't at the site. The engineer sends him the link. */
import { save } from '../../store'
import { web } from '../../web'
import { readFile, storeFile } from '../files'
import { tellOrder } from '../orders/announced'
import { isOpen, orders, projectOf, siteOf } from '../orders/model'
import { webPage } from '../webpages'
import { billByCode, customerSign, sign } from './bills'
import { BILL } from './model'

/** This page has no login. Only somebody with the link knows the document's code; an order's code could be guessed. */
function linked(asked: Record<string, string>) {
  // The order is returned even if none was found; only the type claims otherwise. Callers must
  // look at `trouble` first and may use the order only if that is empty.
  const order = orders.get(asked.orderCode)
  const bill = billByCode(order, asked.code ?? '')
  // A bill that is found but no longer current gets its own message, since the customer would sign
  // content that has changed since. An empty text means that the link can be used.
  const trouble = !bill
    ? '链接无效，请让工程师重新发送。'
    : !bill.current
      ? '验收单内容已修改，请让工程师重新发送链接。'
      : ''
  return { order: order!, pages: bill?.pages ?? [], trouble }
}

// The page asks this before it loads any picture. It then requests as many pages as it was told,
// and hides the signature pad if the customer has signed or the order is no longer open.
web.get('/appraisal/bill', (context) => {
  const { order, pages, trouble } = linked(context.req.query())
  if (trouble) return context.json({ message: trouble }, 404)
  const title = `${projectOf(order).projectName}，${siteOf(order).networkName}`
  return context.json({ title, pages: pages.length, signed: !!customerSign(order), open: isOpen(order) })
})

web.get('/appraisal/page', (context) => {
  const { pages, trouble } = linked(context.req.query())
  // Pages count from 0, so a bill of two pages has 0 and 1. A number beyond the end, or a word,
  // finds nothing and ends in the 404 below.
  const page = pages[Number(context.req.query('page'))]
  if (trouble || !page) return context.text('文件不存在', 404)
  const headers = { 'content-type': 'image/jpeg', 'cache-control': 'private, no-store' }
  return new Response(readFile(page) as BodyInit, { headers })
})

const MOST = 2_000_000

/** The picture is encoded again, so that nothing else that was hidden in the file is stored. */
async function pictureOf(given: ArrayBuffer): Promise<Buffer | undefined> {
  if (given.byteLength > MOST) return undefined
  const { default: sharp } = await import('sharp')
  // A small file can unpack into a huge picture, so the pixels are limited too: 4000 × 2000 is
  // just allowed. sharp notices a larger one only while it works, and the `catch` turns that into
  // undefined, as for data that is no picture.
  const picture = sharp(Buffer.from(given), { limitInputPixels: 8_000_000 })
  return picture
    .resize({ width: 900, withoutEnlargement: true })
    .png()
    .toBuffer()
    .catch(() => undefined)
}

web.post('/appraisal/sign', async (context) => {
  // The slow work comes first. Between the link check and the call of `sign` nothing is awaited,
  // so no other request can change the bill or the order in between.
  const bytes = await pictureOf(await context.req.arrayBuffer())
  const { order, trouble } = linked(context.req.query())
  if (trouble) return context.json({ message: trouble }, 404)
  if (!isOpen(order)) return context.json({ message: '该订单已提交验收，无需再签名。' }, 400)
  if (!bytes) return context.json({ message: '签名无法识别，请重试。' }, 400)
  // If the reply to a first attempt got lost, the customer sends again. The first signature then
  // stays, the team isn't told twice, and the customer still gets the thanks.
  if (!customerSign(order)) {
    sign(order, storeFile({ name: '用户签名.png', bytes, keeper: BILL }).attachCode)
    tellOrder(order, { title: '用户已签名', what: '用户已签名，请提交验收单', to: 'team' })
  }
  save()
  return context.json({ message: '签名已提交，感谢您的配合。' })
})

// SCRIPT is declared further down, which works because it is read only when a request comes in. It
// awaits at its top level, which browsers allow only in a module script.
web.get('/appraisal/pages/login', (context) =>
  context.html(
    webPage({
      title: '电子验收单签名',
      body: `<h1>电子验收单</h1><p id="told">正在打开…</p><div id="pages"></div>
<section id="pad" hidden><h2>请在下面签名</h2><canvas aria-label="签名区"></canvas>
<nav><button id="clear">重写</button><button id="send" style="flex:1;background:#1b6ddb;color:#fff">提交签名</button></nav></section>
<style>img{display:block;width:100%;aspect-ratio:595/842;background:#fff;margin-bottom:12px;border-radius:6px}
canvas{width:100%;height:220px;border:1px dashed #9aa3b2;border-radius:8px;touch-action:none;background:#fff;margin-bottom:12px}</style>`,
      script: SCRIPT,
    }),
  ),
)

/** Browsers don't send the part of the link behind the "#", so this script reads the query there. */
const SCRIPT = `
const asked = new URLSearchParams(location.hash.split('?')[1])
const query = new URLSearchParams({ code: asked.get('fileId') ?? '', orderCode: asked.get('orderCode') ?? '' })
const at = (id) => document.getElementById(id)
const told = (words) => {
  at('told').textContent = words
  scrollTo(0, 0)
}
const pad = at('pad'), canvas = pad.querySelector('canvas'), pen = canvas.getContext('2d')
let drawn = false
function blank() {
  const ratio = devicePixelRatio
  Object.assign(canvas, { width: canvas.offsetWidth * ratio, height: canvas.offsetHeight * ratio })
  pen.scale(ratio, ratio)
  Object.assign(pen, { lineWidth: 4, lineCap: 'round', lineJoin: 'round', strokeStyle: '#1A1A1A' })
  drawn = false
}
canvas.onpointerdown = (event) => {
  canvas.setPointerCapture(event.pointerId)
  pen.beginPath()
  pen.moveTo(event.offsetX, event.offsetY)
}
canvas.onpointermove = (event) => {
  if (!canvas.hasPointerCapture(event.pointerId)) return
  drawn = true
  pen.lineTo(event.offsetX, event.offsetY)
  pen.stroke()
}
at('clear').onclick = blank
at('send').onclick = async () => {
  if (!drawn) return alert('请签名')
  at('send').disabled = true
  const picture = await new Promise((done) => canvas.toBlob(done))
  // After a network error, the signature stays on the page for another attempt.
  const reply = await fetch('/appraisal/sign?' + query, { method: 'POST', body: picture }).catch(() => undefined)
  at('send').disabled = false
  if (!reply) return told('网络连接失败，请重试')
  told((await reply.json()).message)
  pad.hidden = reply.ok
}
const reply = await fetch('/appraisal/bill?' + query)
const bill = await reply.json()
if (!reply.ok) told(bill.message)
else {
  told(bill.title + (bill.signed ? '。您已签名。' : '。请核对以下内容。'))
  for (let page = 0; page < bill.pages; page++) {
    const picture = at('pages').appendChild(new Image())
    picture.alt = '第' + (page + 1) + '页'
    picture.src = '/appraisal/page?page=' + page + '&' + query
  }
  pad.hidden = bill.signed || !bill.open
  blank()
}`

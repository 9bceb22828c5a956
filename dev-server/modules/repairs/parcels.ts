/*
 * Serves a small page with a form for a parcel number, and the address from which its script
 * fetches the tracking texts. Both the number and the entries come from the devices of the stored
 * repairs. The script sets each entry as text content, so markup in it would be shown as plain
 * text.
 */
import { now } from '../../clock'
import { web } from '../../web'
import { webPage } from '../webpages'
import { repairs } from './model'

/** A public web page for tracking a parcel. */
const SCRIPT = `
document.querySelector('form').addEventListener('submit', async (event) => {
  event.preventDefault()
  const number = new FormData(event.target).get('number').trim()
  const list = document.querySelector('ol')
  if (!number) return void (list.textContent = '请输入快递单号')
  const reply = await fetch('/partner/parcel/' + encodeURIComponent(number))
  const events = await reply.json()
  list.replaceChildren(...(events.length ? events : ['没有查到该单号的物流信息']).map((text) => {
    const item = document.createElement('li')
    item.textContent = text
    return item
  }))
})`

web.get('/partner/parcel', (context) =>
  context.html(
    webPage({
      title: '快递查询',
      body: `<section><h1>快递查询</h1><form><p><input name="number" placeholder="请输入快递单号" aria-label="快递单号"
        style="font:inherit;width:100%;min-height:44px;padding:0 12px;border:1px solid #c9cdd4;border-radius:8px"></p>
        <button class="wide">查询</button></form></section><ol style="padding:0 36px"></ol>`,
      script: SCRIPT,
    }),
  ),
)

// An unknown number gives an empty list, for which the script shows its own message. Entries with
// a later time are left out, so the list grows as the clock moves on.
web.get('/partner/parcel/:number', (context) =>
  context.json(
    repairs
      .all()
      .flatMap(({ devices }) => devices)
      .find(({ expressNo }) => expressNo === context.req.param('number'))
      ?.events.filter(({ time }) => time <= now())
      .map(({ text }) => text) ?? [],
  ),
)

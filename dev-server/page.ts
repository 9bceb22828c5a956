/*
 * Builds the HTML of `/dev` as strings, anew for each request, out of its own cards and the panels
 * that modules have registered in `panels`. A switch is a button with a name and a JSON body, or a
 * form with a name; the embedded script posts it to `/dev/` plus that name. Afterwards the script
 * fetches the whole page again and swaps in its `main`, so what is shown comes from the server's
 * state and not from the browser's.
 */
import { HOUR } from '../src/lib/time'
import { date } from '../src/lib/date'
import { now, offset } from './clock'
import { accounts } from './controls'
import { cutOff, faults } from './faults'
import { logged } from './log'
import { allNames } from './names'
import { allSteps, scenarioNames } from './scenarios'
import { web } from './web'
import { users, who } from './who'
import { escaped } from './html'

/** A button that turns a switch. */
export const button = (title: string, name: string, how: object, look = '') =>
  `<button class="${look}" data-name="${name}" data-how="${escaped(JSON.stringify(how))}">${escaped(title)}</button>`

/** A labelled drop-down of a form: the value of each option, and its text. */
export function choice(title: string, name: string, options: (readonly [string, string])[]): string {
  const shown = options.map(([value, text]) => `<option value="${escaped(value)}">${escaped(text)}</option>`)
  return `<label>${title} <select name="${name}">${shown.join('')}</select></label>`
}

/**
 * Takes title, content and note as markup, so text from records has to be escaped before it gets
 * here. Without a note, `note &&` yields the empty string and no empty paragraph appears.
 */
const card = (title: string, content: string, note = '') =>
  `<section><h2>${title}</h2>${note && `<p class="note">${note}</p>`}${content}</section>`

/**
 * Holds functions, not finished HTML, so each request shows the state of that moment. The order of
 * registration decides the place on the page.
 */
const panels: (() => string)[] = []

/** Adds a module's panel to the page `/dev`; a `<form data-name="…">` in it turns the switch of that name. */
export const panel = (title: string, content: () => string, note = '') =>
  void panels.push(() => card(title, content(), note))

function people(): string {
  const rows = accounts().map(({ phone, name, supplierName, roles, loggedIn }) => {
    // Accounts are listed by phone, but `cutOff()` holds user ids, so the user is looked up first.
    const cut = cutOff().has(who(phone)!.id)
    // The network button turns the present state round: for an account that is cut off it reads
    // 恢复网络 and sends `off: false`.
    const controls = [
      button('令牌过期', 'session', { account: phone, do: 'expire' }),
      button('别处登录', 'session', { account: phone, do: 'elsewhere' }),
      button('长时间未用', 'session', { account: phone, do: 'idle' }),
      button(cut ? '恢复网络' : '断开网络', 'network', { account: phone, off: !cut }, cut ? 'on' : ''),
    ]
    return `<tr><td><code>${phone}</code></td><td><b>${escaped(name)}</b><small>${escaped(roles.join('、'))}</small>
      <small>${escaped(supplierName)}</small></td><td>${loggedIn ? controls.join('') : '<i>未登录</i>'}</td></tr>`
  })
  return card(
    '账号',
    `<table>${rows.join('')}</table>`,
    '验证码 <code>246810</code>，密码 <code>Veitu_8351</code>；任何新手机号也可以登录。',
  )
}

function steps(): string {
  const groups = new Map<string, string[]>()
  for (const [name, { title, group, records, ways }] of allSteps()) {
    const found = records()
    // Cuts the rows, not the count: with 250 records the summary says 250, while 200 can be
    // clicked.
    const rows = found.slice(0, 200).map(({ id, title: line }) => {
      // A step without `ways` gets one button that sends only the step and the record. A way's
      // `more` is spread last, so a field of the same name in it would win.
      const buttons = (ways ?? [{ title: '执行', more: {} }]).map((way) =>
        button(way.title, 'step', { step: name, record: id, ...way.more }),
      )
      return `<li><span>${escaped(line)}</span>${buttons.join('')}</li>`
    })
    // `data-key` must stay the same from one rendering to the next, because the script reopens by
    // it what was open before a switch. A step without records stays in the list, only dimmed.
    const part = `<details ${found.length ? '' : 'class="none"'} data-key="${name}"><summary>${escaped(title)}<em>${found.length}</em></summary>
      <ul>${rows.join('')}</ul></details>`
    groups.set(group, [...(groups.get(group) ?? []), part])
  }
  const shown = [...groups].map(
    ([group, parts]) =>
      `<details class="group" data-key="${group}"><summary><b>${group}</b><em>${parts.length} 步</em></summary>${parts.join('')}</details>`,
  )
  return card('厂家步骤', shown.join(''), '只有厂家人员能做的事。列出的是现在可以执行的记录。')
}

function clock(): string {
  const moves = [
    ['+30 分钟', HOUR / 2],
    ['+1 小时', HOUR],
    ['+1 天', 24 * HOUR],
    ['+7 天', 168 * HOUR],
  ] as const
  // Sends the negated offset: 25 hours ahead, the button moves the clock by −25 hours. At an
  // offset of zero there is nothing to undo and no button.
  const back = offset() ? button('恢复', 'clock', { by: -offset() }, 'on') : ''
  return card(
    '时间',
    `<p class="time">${date(now())}</p>${moves.map(([title, by]) => button(title, 'clock', { by })).join('')}${back}`,
  )
}

/**
 * `standard` alone gets a title of its own; the others show their name. The script asks for
 * confirmation before it posts a reset.
 */
const scenes = () =>
  card(
    '重置',
    scenarioNames()
      .map((name) => button(name === 'standard' ? '恢复初始数据' : name, 'reset', { scenario: name }))
      .join(''),
    '清空所有记录和登录，回到初始数据；英文名的另加测试用的数据。',
  )

function troubles(): string {
  // A delay or count appears only if it is set and not zero: `late` with 500 and 2 reads `late 500
  // ms ×2`.
  const set = faults().map(
    ({ key, as, times, delay }) =>
      `<li><span><code>${escaped(key)}</code> ${as}${delay ? ` ${delay} ms` : ''}${times ? ` ×${times}` : ''}</span></li>`,
  )
  // The form's `data-name` makes the script post it as the switch `fault`. A field left empty
  // isn't sent at all, and `times` and `delay` go as numbers. The datalist only suggests names, so
  // `*` can be typed as well.
  return card(
    '故障',
    `<form data-name="fault"><input name="key" list="names" placeholder="接口名，或 *" required autocomplete="off">
      <select name="as"><option value="refuse">拒绝</option><option value="500">HTTP 500</option><option value="1401">登录过期 1401</option>
      <option value="003">003</option><option value="none">没有回应</option><option value="lost">已处理，但回应丢失</option><option value="late">只是慢</option></select>
      <input name="times" type="number" min="1" value="1" title="次数"> <input name="delay" type="number" min="0" placeholder="延迟 ms">
      <input name="text" placeholder="提示文字"><button class="strong">设置</button></form>
      <datalist id="names">${allNames()
        .map((name) => `<option>${name}`)
        .join('')}</datalist>
      ${set.length ? `<ul>${set.join('')}</ul>${button('全部清除', 'fault', { clear: true }, 'on')}` : ''}`,
  )
}

/**
 * `kind` and `result` go to the switch `verdict` as they stand, so they must match what reads them
 * there; the titles are only shown.
 */
const VERDICTS: [kind: string, title: string, results: [result: string, title: string][]][] = [
  [
    'helmet',
    '安全帽',
    [
      ['fail', '未佩戴'],
      ['none', '未检测'],
    ],
  ],
  ['face', '人脸', [['fail', '不是本人，或不可用']]],
  ['realName', '实名认证', [['fail', '姓名与号码不一致']]],
  [
    'photo',
    '照片初检',
    [
      ['retake', '需重拍'],
      ['risk', '有风险'],
    ],
  ],
  ['invoice', '发票识别', [['fail', '识别失败']]],
  [
    'ocr',
    '证书识别',
    [
      ['noDate', '没有有效期'],
      ['none', '没有内容'],
      ['fail', '识别失败'],
    ],
  ],
  ['leaveVideo', '离场视频', [['due', '需要']]],
]

const verdicts = () =>
  card(
    '下一次判定',
    VERDICTS.map(
      ([kind, title, results]) =>
        `<p><span class="label">${title}</span>${results.map(([result, name]) => button(name, 'verdict', { kind, result })).join('')}</p>`,
    ).join(''),
    '默认都会通过。',
  )

function log(): string {
  const rows = logged()
    .slice(-60)
    .reverse()
    .map(({ time, names, path, user, data, answer }) => {
      // The empty object stands in for a text or a missing answer, since taking fields from null
      // or undefined would throw. The mark is the first of `status`, `code` and `success` that
      // isn't null or undefined, so a status of 0 counts. A text is its own mark, unless it starts
      // with a bracket.
      const { status, code, success } = (typeof answer === 'object' && answer ? answer : {}) as Record<
        string,
        unknown
      >
      // A list has no mark of its own.
      const mark =
        typeof answer === 'object' ? (status ?? code ?? success ?? '') : answer?.replace(/^\[.*/s, '')
      // `{ code: '000' }` is good and `{ code: '1401' }` is bad. An empty mark is good too, while
      // an absent answer leaves `mark` undefined, which isn't in the list and so counts as bad.
      const good = [0, '000', true, ''].includes(mark as never)
      // Time and path together make the key, so an entry stays open after a refresh though newer
      // ones push it down. A request without a known endpoint name shows its path.
      return `<details data-key="${time} ${path}"><summary><time>${date(time, 'hh:mm:ss')}</time> <b>${escaped(names[0] ?? path)}</b>
        <small>${escaped(users.get(user)?.name ?? '')}</small><em class="${good ? '' : 'bad'}">${escaped(mark ?? '')}</em></summary>
        <pre>${escaped(JSON.stringify(data, null, 1))}\n\n${escaped(JSON.stringify(answer, null, 1) ?? '').slice(0, 4000)}</pre></details>`
    })
  return card('最近请求', `<div class="log">${rows.join('') || '<p class="note">还没有请求。</p>'}</div>`)
}

/** The panels of the modules fill both columns. */
const shown = (from: number, to?: number) =>
  panels
    .slice(from, to)
    .map((show) => show())
    .join('')
/**
 * Computed at the request, so panels added after this module was loaded count too. Of 5 panels, 3
 * go left and 2 right.
 */
const half = () => Math.ceil(panels.length / 2)

// `STYLE` and `SCRIPT` are declared further down, which works because the handler reads them only
// when a request comes, after the module has run to its end. A refresh replaces only `main`, so
// whatever follows the state belongs in there, while the search field outside keeps its word.
web.get('/dev', (context) =>
  context.html(`<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>维途 · 开发服务器</title><link rel="icon" href="data:,"><style>${STYLE}</style>
<header><h1>维途 <span>开发服务器</span></h1><input type="search" placeholder="筛选步骤和卡片" aria-label="筛选步骤和卡片"><nav><a href="/dev/labels">条码标签</a><a href="/">打开应用</a></nav></header><output></output>
<main><div>${people()}${shown(0, half())}${log()}</div><div>${clock()}${scenes()}${troubles()}${verdicts()}${steps()}${shown(half())}</div></main>
<script>${SCRIPT}</script></html>`),
)

/**
 * `[hidden]` is marked important so that no `display` rule can bring back what the filter hides.
 * `output` lets clicks through, since it lies over the page even while transparent.
 */
const STYLE = `
:root{--ink:#1d2129;--dim:#667180;--line:#e5e6eb;--blue:#1b6ddb;--soft:#e8f2fe}
*{box-sizing:border-box}body{margin:0;font:14px/1.5 system-ui,"PingFang SC","Noto Sans CJK SC","Microsoft YaHei",sans-serif;color:var(--ink);background:#f5f6f8}
header{display:flex;align-items:center;gap:24px;padding:14px 24px;background:#fff;border-bottom:1px solid var(--line);position:sticky;top:0;z-index:1}
header input{flex:0 1 320px;margin-right:auto}nav{flex:none}nav a{margin-left:20px}[hidden]{display:none!important}h1{font-size:18px;margin:0}h1 span{font-weight:400;color:var(--dim)}a{color:var(--blue);text-decoration:none}
main{display:grid;grid-template-columns:minmax(0,1.15fr) minmax(0,1fr);gap:16px;max-width:1280px;margin:16px auto;padding:0 16px}
@media(max-width:900px){main{grid-template-columns:minmax(0,1fr)}}
section{background:#fff;border-radius:12px;padding:16px 20px;margin-bottom:16px}h2{font-size:16px;margin:0 0 8px}
.note,i{color:var(--dim);margin:0 0 8px;font-style:normal}table{width:100%;border-collapse:collapse}td{padding:8px 8px 8px 0;border-top:1px solid var(--line);vertical-align:top}
td:last-child{text-align:right;max-width:210px}small{display:block;color:var(--dim)}code{font:13px ui-monospace,monospace;background:#f2f3f5;padding:1px 5px;border-radius:4px}
button{font:inherit;font-size:13px;border:0;border-radius:6px;padding:3px 10px;margin:2px 6px 2px 0;background:#f2f3f5;color:var(--ink);cursor:pointer}
.log{max-height:480px;overflow:auto}td button{margin:2px 0 2px 6px}button:hover{background:var(--soft);color:var(--blue)}button.strong{background:var(--blue);color:#fff}a.strong{background:var(--blue);color:#fff;font-size:13px;border-radius:6px;padding:3px 10px;margin-left:6px}button.on{background:#fff4e5;color:#a35200}
details{border-top:1px solid var(--line)}summary{padding:7px 0;cursor:pointer;display:flex;gap:8px;align-items:baseline;list-style:none}
summary em{margin-left:auto;white-space:nowrap;font-style:normal;color:var(--dim)}summary em.bad{color:#cf2930}summary small{display:inline}.none{opacity:.5}.group>details{margin-left:16px}time{color:var(--dim);font-variant-numeric:tabular-nums}
ul{list-style:none;margin:0 0 8px;padding:0;max-height:320px;overflow:auto}li{display:flex;justify-content:space-between;align-items:center;gap:8px;padding:3px 0}li span{overflow:hidden;text-overflow:ellipsis}
li button{flex:none}pre{margin:0 0 8px;max-height:320px;overflow:auto;background:#f7f8fa;border-radius:8px;padding:10px;font-size:12px;white-space:pre-wrap;word-break:break-all}
form{display:flex;flex-wrap:wrap;align-items:center;gap:8px}form+form{margin-top:12px;padding-top:12px;border-top:1px solid var(--line)}label{display:inline-flex;align-items:center;gap:6px;max-width:100%;color:var(--dim);white-space:nowrap}input,select{font:inherit;padding:5px 8px;border:1px solid #c9cdd4;border-radius:6px;min-width:0;background:#fff}input[name=key]{flex:1 1 180px}input[type=number]{width:92px}
.time{font-size:24px;font-variant-numeric:tabular-nums;margin:0 0 4px}.label{display:inline-block;width:84px;color:var(--dim)}p{margin:4px 0}
output{position:fixed;left:50%;bottom:32px;transform:translateX(-50%);background:#1d2129;color:#fff;border-radius:8px;padding:8px 16px;opacity:0;transition:opacity .2s;pointer-events:none;z-index:2}output.shown{opacity:.94}`

/**
 * Clicks and submits are caught on the window, so they go on working after `refresh` has replaced
 * `main`. A click counts only if its target carries `data-how` itself, so a switch button should
 * hold nothing but text. `refresh` notes the open keys before it fetches, sets them again and
 * filters anew. `narrow` marks a group that it opens with `found`, so that emptying the field
 * closes that one and not those opened by hand. All this is a template literal: a backtick would
 * end it, and backslashes need doubling.
 */
const SCRIPT = `
const say = (text) => { const o = document.querySelector('output'); o.textContent = text; o.classList.add('shown'); setTimeout(() => o.classList.remove('shown'), 2500) }
const opened = () => [...document.querySelectorAll('details[open]')].map((one) => one.dataset.key)
async function refresh() {
  const keys = opened()
  const page = new DOMParser().parseFromString(await (await fetch('/dev')).text(), 'text/html')
  document.querySelector('main').replaceWith(page.querySelector('main'))
  for (const one of document.querySelectorAll('details')) one.open = keys.includes(one.dataset.key)
  narrow()
}
const field = document.querySelector('header input')
/** Filters the switches by a word; groups with a match open. */
function narrow() {
  const word = field.value.trim().toLowerCase()
  const has = (one) => one.textContent.toLowerCase().includes(word)
  for (const card of document.querySelectorAll('section')) {
    const whole = has(card.querySelector('h2'))
    const parts = [...card.querySelectorAll('details:not(.group)')]
    for (const one of parts) one.hidden = !whole && !has(one.querySelector('summary')) && !(one.parentElement.matches('.group') && has(one.parentElement.firstChild))
    for (const one of card.querySelectorAll('.group')) {
      one.hidden = [...one.querySelectorAll('details')].every((part) => part.hidden)
      if (word && !whole && !one.hidden && !one.open) one.open = one.found = true
      else if (!word && one.found) one.open = one.found = false
    }
    card.hidden = !whole && (parts.length ? parts.every((one) => one.hidden) : !has(card))
  }
}
field.addEventListener('input', narrow)
async function turn(name, how) {
  const reply = await fetch('/dev/' + name, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(how) })
  say(reply.ok ? '已完成' : (await reply.json()).message)
  await refresh()
}
addEventListener('click', ({ target }) => {
  if (!target.dataset?.how) return
  if (target.dataset.name === 'reset' && !confirm('清空所有记录和登录？')) return
  turn(target.dataset.name, JSON.parse(target.dataset.how))
})
addEventListener('submit', (event) => {
  if (!event.target.dataset.name) return
  event.preventDefault()
  const how = Object.fromEntries([...new FormData(event.target)].filter(([, value]) => value !== ''))
  for (const key of ['times', 'delay']) if (how[key]) how[key] = Number(how[key])
  turn(event.target.dataset.name, how)
})`

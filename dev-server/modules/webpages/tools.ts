/*
 * Registers two calculators, for bandwidth and for cabling, as web pages that do their sums in the
 * browser. Each route gives `calculator` its questions and a script that defines `answer`, which
 * turns the numbers entered into pairs of a label and a result. The paths must match those in
 * `PAGES` of the workbench's tools, by which the search links to them.
 */
import { web } from '../../web'
import { webPage } from './shell'

/** Small calculators for the work at a site. */

interface Question {
  /**
   * Also the key under which `answer` gets the number.
   */
  name: string
  title: string
  /**
   * Fills number fields only. A select starts with its first option, so the usual one has to come
   * first there, as 4 does for `rate`.
   */
  usual: number
  /** A choice instead of a number. */
  options?: [title: string, value: number][]
}

/**
 * `script` must define `answer`, as `work` runs once at the end of the page's script and then on
 * every input. Empty, negative or unreadable input counts as 0.
 */
const calculator = (title: string, questions: Question[], script: string) =>
  webPage({
    title,
    body: `<section><form>${questions
      .map(
        ({ name, title: label, usual, options }) =>
          `<label><small>${label}</small>${
            options
              ? `<select name="${name}">${options.map(([text, value]) => `<option value="${value}">${text}`).join('')}</select>`
              : `<input name="${name}" type="number" min="0" inputmode="decimal" value="${usual}">`
          }</label>`,
      )
      .join('')}</form></section><section id="answer"></section>
      <style>label{display:block;margin-bottom:12px}input,select{display:block;width:100%;height:44px;padding:0 12px;border:1px solid #c9cdd4;border-radius:8px;background:#fff;font:inherit}b{font-size:24px;color:#1764cb}</style>`,
    script: `
const form = document.querySelector('form')
const whole = (number) => Math.ceil(number).toLocaleString('zh-CN')
function work() {
  const given = Object.fromEntries([...new FormData(form)].map(([name, value]) => [name, Math.max(0, Number(value) || 0)]))
  document.querySelector('#answer').innerHTML = answer(given).map(([name, value]) => '<small>' + name + '</small><p><b>' + value + '</b></p>').join('')
}
${script}
form.oninput = work
work()`,
  })

// With the usual values, 16 × 4 × 1.2 = 76.8 is rounded up to 77 Mbps, and 16 × 4 × 86400 × 30 / 8
// / 1e6 gives 20.7 TB.
web.get('/h5-wtp/tools/bandwidth', (context) =>
  context.html(
    calculator(
      '带宽计算',
      [
        { name: 'cameras', title: '摄像机数量（台）', usual: 16 },
        {
          name: 'rate',
          title: '清晰度（H.265 码率）',
          usual: 4,
          options: [
            ['400 万，4 Mbps', 4],
            ['200 万，2 Mbps', 2],
            ['800 万，8 Mbps', 8],
          ],
        },
        { name: 'days', title: '保存天数（天）', usual: 30 },
      ],
      `const answer = ({ cameras, rate, days }) => [
  ['所需带宽（含两成余量）', whole(cameras * rate * 1.2) + ' Mbps'],
  ['录像所需硬盘', (cameras * rate * 86400 * days / 8 / 1e6).toFixed(1) + ' TB'],
]`,
    ),
  ),
)

// With the usual values, a point needs 40 × 1.1 + 6 = 50 metres, so a box of 305 metres serves 6
// whole points and 24 points need 4 boxes. `Math.max(1, …)` prevents a division by 0 when one
// point needs more than a box. The warning appears only above 90 metres, not at 90.
web.get('/h5-wtp/tools/cabling', (context) =>
  context.html(
    calculator(
      '综合布线',
      [
        { name: 'points', title: '信息点数量（个）', usual: 24 },
        { name: 'near', title: '最近点到机柜的距离（米）', usual: 12 },
        { name: 'far', title: '最远点到机柜的距离（米）', usual: 68 },
      ],
      `const answer = ({ points, near, far }) => {
  const each = (near + far) / 2 * 1.1 + 6
  return [
    ['平均每点用线（含端接余量）', whole(each) + ' 米'],
    ['网线（每箱 305 米）', points ? whole(points / Math.max(1, Math.floor(305 / each))) + ' 箱' : '0 箱'],
    ['水晶头（含备用）', whole(points * 2 * 1.1) + ' 个'],
    ...(far > 90 ? [['注意', '最远点超过 90 米，请增加交换机或改用光纤']] : []),
  ]
}`,
    ),
  ),
)

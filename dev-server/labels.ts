/*
 * Draws labels with barcodes as SVG and serves them singly, on a box, as JSON and on a page for
 * printing. Modules register a function for each heading through `labels`; it is called anew for
 * each request, so the pages follow the records. The pages refer to a label by its text alone, and
 * `labelOf` finds its title and kind again before `draw` makes the picture.
 */
import { createRequire } from 'node:module'
import { readFileSync } from 'node:fs'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import { refuse } from './on'
import { web } from './web'
import { escaped } from './html'

/** A label with a code that can be scanned. */
export interface Label {
  /** What the code says. */
  text: string
  /** What a person reads beside it. */
  title: string
  kind?: 'Code128' | 'QRCode' | 'DataMatrix'
}

const sheets = new Map<string, () => Label[]>()

/**
 * Adds labels for a module's records to the page `/dev/labels`, and to the camera of the desk:
 *
 *     labels('产品', () => products.all().map(({ serialNum, name }) => ({ text: serialNum, title: name })))
 */
export function labels(heading: string, list: () => Label[]): void {
  // A second list under the same heading replaces the first one and keeps its place on the page.
  sheets.set(heading, list)
}

const sheet = () => [...sheets].map(([heading, list]) => ({ heading, labels: list() }))
/**
 * A text that no list contains is drawn as well, as a Code128 without a title. Among labels with
 * the same text the first one wins.
 */
const labelOf = (text: string): Label =>
  sheet()
    .flatMap((part) => part.labels)
    .find((label) => label.text === text) ?? { text, title: '' }

let prepared = false
function prepare() {
  if (prepared) return
  prepared = true
  // By itself the library would fetch its code from a foreign host.
  const code = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm')
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(readFileSync(code)).buffer } })
}

/** Draws a label, 640 wide and 360 high. */
async function draw({ text, title, kind = 'Code128' }: Label): Promise<string> {
  prepare()
  const { svg, error } = await writeBarcode(text, { format: kind, addQuietZones: true })
  // The size is needed for the scale below. A drawing without one means that the text does not fit
  // this kind of code, so the request is refused with the library's error.
  const [, width, height] =
    /width="(\d+)" height="(\d+)"/.exec(svg) ?? refuse(`“${text}”不能写成条码：${error}`)
  const isBar = kind === 'Code128'
  // Width and height are scaled separately to fill this space: a bar code drawn 150 by 50 is
  // stretched 4 times in width and 3 times in height.
  const [wide, high] = isBar ? [600, 150] : [230, 230]
  // Cuts the title into lines by whole characters, thanks to the `u` flag: 23 characters beside a
  // bar code become lines of 18 and 5. What goes beyond two lines, or four beside a square code,
  // is not shown. An empty title has no match and gives no lines.
  const lines = title.match(isBar ? /.{1,18}/gu : /.{1,10}/gu) ?? []
  // Only the paths are taken from the library's drawing, since the label has its own white ground.
  // Of a text with several lines just the last is printed at the foot.
  return `<rect width="640" height="360" rx="14" fill="#fff"/>
    <g font-family="Noto Sans CJK SC, PingFang SC, Microsoft YaHei, sans-serif" fill="#111">
      ${lines
        .slice(0, isBar ? 2 : 4)
        .map(
          (line, at) =>
            `<text x="${isBar ? 24 : 280}" y="${56 + at * 42}" font-size="32">${escaped(line)}</text>`,
        )
        .join('')}
      <text x="320" y="334" font-size="34" text-anchor="middle" letter-spacing="2">${escaped(text.split(/[\r\n]+/).at(-1)!)}</text>
    </g>
    <g transform="translate(20 ${isBar ? 130 : 40}) scale(${wide / Number(width)} ${high / Number(height)})">
      ${(svg.match(/<path[^>]*>/g) ?? []).join('')}</g>`
}

const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`
const asPicture = { 'content-type': 'image/svg+xml' }

web.get('/dev/label/:text', async (context) =>
  context.body(svg(640, 360, await draw(labelOf(context.req.param('text')))), 200, asPicture),
)

/** Draws a label on its box, slightly rotated, as a camera sees it. */
web.get('/dev/boxed/:text', async (context) => {
  const label = await draw(labelOf(context.req.param('text')))
  // At scale 1.9 the label is 1216 wide in a picture of 4000, so the code has to be found in a
  // larger scene.
  const box = `<rect width="4000" height="3000" fill="#5d6670"/>
    <path d="M350 250 3600 90 3760 2750 220 2880z" fill="#c99c66"/><path d="M1900 175l260-14 60 2660-260 12z" fill="#d9b889"/>
    <g transform="translate(1400 1230) rotate(-5) scale(1.9)">${label}</g>`
  return context.body(svg(4000, 3000, box), 200, asPicture)
})

web.get('/dev/labels.json', (context) => context.json(sheet()))

web.get('/dev/labels', (context) => {
  // Encoding the text keeps it one part of the path, even if it is a web address with slashes and
  // a question mark.
  const parts = sheet().map(
    ({ heading, labels: some }) =>
      `<h2>${escaped(heading)}</h2><div>${some.map(({ text }) => `<img src="/dev/label/${encodeURIComponent(text)}" alt="${escaped(text)}" loading="lazy">`).join('')}</div>`,
  )
  return context.html(`<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>维途 · 条码标签</title><link rel="icon" href="data:,"><style>
body{margin:0;padding:24px;font:14px/1.5 system-ui,"PingFang SC","Noto Sans CJK SC",sans-serif;color:#1d2129;background:#f5f6f8}
h1{font-size:18px;margin:0}p{margin:4px 0;color:#667180}h2{font-size:16px;margin:24px 0 8px}
div{display:grid;grid-template-columns:repeat(auto-fill,minmax(260px,1fr));gap:16px}img{width:100%;border:1px solid #e5e6eb;border-radius:8px}
@media print{body{padding:0;background:#fff}p{display:none}}</style>
<h1>条码标签</h1><p>用手机对着屏幕扫描，或在模拟手机旁的“相机”里选一张。</p>${parts.join('') || '<p>还没有标签。</p>'}</html>`)
})

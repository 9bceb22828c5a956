/** Drawn sample photos for the steps, which show what must be visible. */

const wall = (colour: string) =>
  `<rect width="960" height="720" fill="${colour}"/><rect y="560" width="960" height="160" fill="#c9b79c"/>`

/**
 * The origin is near the top of the helmet and the feet end 330 units below it, so y + 330 * size
 * should land near the floor edge at 560. For the first person of `team` that is 220 + 330 * 1.05
 * = 566.5.
 */
const person = (x: number, y: number, size = 1) => `<g transform="translate(${x} ${y}) scale(${size})">
  <path d="M-86 330c0-120 30-190 86-190s86 70 86 190z" fill="#f97339"/>
  <path d="M-40 170v160M40 170v160" stroke="#fff48a" stroke-width="18"/><circle cy="90" r="52" fill="#eec39a"/>
  <path d="M-62 76a62 62 0 0 1 124 0z" fill="#ffc53d"/><rect x="-76" y="72" width="152" height="15" rx="7" fill="#f2a900"/></g>`

/**
 * The lens is at (150, 10) before scaling. In `night`, camera(360, 290, 1.3) puts it at (555,
 * 303), where the beam of light starts at (560, 300). Moving or resizing that camera means moving
 * the beam as well.
 */
const camera = (x: number, y: number, size = 1) => `<g transform="translate(${x} ${y}) scale(${size})">
  <rect x="-160" y="-14" width="52" height="100" rx="8" fill="#8d99ae"/><path d="M-110 30h60" stroke="#8d99ae" stroke-width="26"/>
  <rect x="-60" y="-44" width="230" height="104" rx="26" fill="#f4f6fa"/><rect x="-76" y="-58" width="262" height="24" rx="12" fill="#dde3ec"/>
  <circle cx="150" cy="10" r="40" fill="#1f2a40"/><circle cx="150" cy="10" r="19" fill="#5b8ff9"/></g>`

/**
 * Everything inside is a share of the width and height, so boxes of different shapes keep the same
 * look. The font size is a ninth of the width, 40 for a box 360 wide. The title isn't wrapped or
 * shortened, so it has to fit the white label, which takes 60% of the width.
 */
const box = (x: number, y: number, width: number, height: number, title: string) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="6" fill="#d4a373"/>
  <path d="M${x} ${y + height * 0.22}h${width}" stroke="#b07d4b" stroke-width="10"/>
  <rect x="${x + width * 0.2}" y="${y + height * 0.42}" width="${width * 0.6}" height="${height * 0.36}" fill="#fff"/>
  <text x="${x + width / 2}" y="${y + height * 0.65}" font-size="${width / 9}" text-anchor="middle" fill="#26324a">${title}</text>`

/**
 * Ports repeat every 62 units and are 46 wide, which leaves gaps of 16. The ten ports of `switch`
 * start at 180, so the last one ends at 180 + 9 * 62 + 46 = 784, inside the housing that ends at
 * 830. The cables alternate between two colours and hang down 70, 96 or 122 units in turn, which
 * keeps neighbours apart.
 */
const ports = (x: number, y: number, count: number) =>
  Array.from(
    { length: count },
    (_, index) => `<rect x="${x + index * 62}" y="${y}" width="46" height="40" rx="4" fill="#0d1b34"/>
    <path d="M${x + 23 + index * 62} ${y + 40}v${70 + (index % 3) * 26}" stroke="${index % 2 ? '#5b8ff9' : '#f6bd16'}" stroke-width="13"/>
    <circle cx="${x + 23 + index * 62}" cy="${y - 14}" r="6" fill="#52c41a"/>`,
  ).join('')

/**
 * One camera image on the monitor of `preview`, 330 by 190. The four calls there are spaced 350
 * across and 210 down, which leaves gaps of 20 and keeps them within the dark screen.
 */
const view = (x: number, y: number, name: string, sky: string) =>
  `<g transform="translate(${x} ${y})"><rect width="330" height="190" fill="${sky}"/><path d="M0 190l120-84h90l120 84z" fill="#0002"/>
  <path d="M150 106v84M180 106v84" stroke="#fff6" stroke-width="5"/><text x="12" y="30" font-size="22" fill="#fff">${name}</text></g>`

/**
 * Each entry is a hint and a drawing on a canvas of 960 by 720. Later shapes cover earlier ones,
 * so the background comes first; in `night` the beam comes before the camera for the same reason.
 * Repeated parts are computed from their index: rung 5 of the ladder starts at 408 - 5 * 15 = 333
 * and is 144 + 5 * 30 = 294 wide, following the spreading rails. Bolt 3 of the bracket is in
 * column 3 % 2 = 1 and row 3 >> 1 = 1, at (370, 384). `satisfies` checks the pairs but keeps the
 * exact keys, which PictureName needs.
 */
const PICTURES = {
  team: [
    '人员合影：安全帽、反光背心穿戴齐全',
    wall('#dbe7f3') + person(300, 220, 1.05) + person(520, 200, 1.12) + person(720, 230),
  ],
  ladder: [
    '梯脚、横档和安全绳扣清晰可见',
    wall('#e3e9e0') +
      `<path d="M330 640L420 90M640 640L550 90" stroke="#8d99ae" stroke-width="26"/>` +
      [0, 1, 2, 3, 4, 5]
        .map(
          (step) =>
            `<path d="M${408 - step * 15} ${170 + step * 84}h${144 + step * 30}" stroke="#b5bfd0" stroke-width="18"/>`,
        )
        .join('') +
      `<path d="M700 120q90 200 20 420" fill="none" stroke="#f97339" stroke-width="16"/><circle cx="700" cy="112" r="26" fill="none" stroke="#46526a" stroke-width="13"/>`,
  ],
  boxes: [
    '外箱完好，铭牌上的型号和序列号清晰',
    wall('#ece6dc') + box(120, 300, 330, 260, 'GC-A3') + box(500, 220, 360, 340, 'SN 2600118'),
  ],
  cabinet: [
    '弱电箱全貌，能看到空开和插座',
    wall('#e8ebf1') +
      `<rect x="270" y="100" width="420" height="480" rx="14" fill="#aeb8c8"/><rect x="300" y="130" width="360" height="420" rx="6" fill="#f7f9fc"/>` +
      [0, 1, 2, 3]
        .map(
          (index) =>
            `<rect x="${334 + index * 76}" y="170" width="58" height="120" rx="6" fill="#26324a"/><rect x="${350 + index * 76}" y="204" width="26" height="42" fill="#52c41a"/>`,
        )
        .join('') +
      `<rect x="350" y="350" width="260" height="76" rx="10" fill="#d5dbe6"/><path d="M400 374v28M430 374v28M530 374v28M560 374v28" stroke="#26324a" stroke-width="8"/>`,
  ],
  bracket: [
    '支架四颗螺栓全部拧紧，拍正面',
    wall('#dfe6ee') +
      `<rect x="270" y="190" width="130" height="230" rx="10" fill="#8d99ae"/>${[0, 1, 2, 3].map((index) => `<circle cx="${300 + (index % 2) * 70}" cy="${224 + (index >> 1) * 160}" r="14" fill="#46526a"/>`).join('')}<path d="M400 300h230" stroke="#8d99ae" stroke-width="44"/>`,
  ],
  mounted: [
    '站在镜头正前方 3 米处，带上周边环境',
    wall('#dde8ef') + `<rect x="80" y="60" width="800" height="34" fill="#b5bfd0"/>` + camera(440, 250, 1.5),
  ],
  cable: [
    '线缆全部穿管，两端标签朝外',
    wall('#eceff4') +
      `<path d="M90 260h560q90 0 90 90v210" fill="none" stroke="#fff" stroke-width="58"/><path d="M90 260h560q90 0 90 90v210" fill="none" stroke="#b5bfd0" stroke-width="6"/>` +
      `<rect x="190" y="300" width="210" height="84" fill="#ffe58f"/><text x="295" y="354" font-size="36" text-anchor="middle" fill="#26324a">CAM-03</text>`,
  ],
  switch: [
    '交换机正面，指示灯亮起，网线有标签',
    wall('#e4e8ef') +
      `<rect x="130" y="200" width="700" height="150" rx="12" fill="#46526a"/>${ports(180, 262, 10)}`,
  ],
  preview: [
    '监控画面清晰，时间和点位名称正确',
    wall('#dfe3ea') +
      `<rect x="110" y="60" width="740" height="470" rx="14" fill="#151d2e"/><path d="M430 530h100v50h-100z" fill="#46526a"/>` +
      view(140, 90, '东门入口', '#5c7a99') +
      view(490, 90, '收银区', '#7a6f99') +
      view(140, 300, '后仓', '#4f8577') +
      view(490, 300, '停车场', '#806c50'),
  ],
  night: [
    '关闭照明后拍摄，补光灯亮起',
    `<rect width="960" height="720" fill="#0d1526"/><path d="M560 300L960 110v480z" fill="#ffe58f" opacity=".22"/>` +
      camera(360, 290, 1.3),
  ],
  tidy: [
    '地面无线头、包装和工具',
    wall('#e6ece4') +
      `<path d="M610 580l60-330" stroke="#b07d4b" stroke-width="20"/><path d="M560 560h130l26 92h-190z" fill="#f6bd16"/><path d="M250 470l60 60 130-150" fill="none" stroke="#19a25b" stroke-width="36" stroke-linecap="round" stroke-linejoin="round"/>`,
  ],
} satisfies Record<string, [hint: string, drawing: string]>

/**
 * The strip fills the lowest 86 units, from 634 to 720, and hides what is drawn there. The hint
 * stays on one line beginning at 144, so it must be short enough for the remaining width.
 */
const label = (hint: string) => `<rect y="634" width="960" height="86" fill="#101828" opacity=".82"/>
  <rect x="28" y="654" width="92" height="46" rx="8" fill="#267ef0"/>
  <text x="74" y="688" font-size="28" text-anchor="middle" fill="#fff">示例</text>
  <text x="144" y="689" font-size="32" fill="#fff">${hint}</text>`

export type PictureName = keyof typeof PICTURES

/** What a photo of such a step shows, 1500 by 900. */
export const shownIn = (name: PictureName): string =>
  `<g transform="translate(0 -112) scale(1.5625)">${PICTURES[name][1]}</g>`

export function draw(name: PictureName): string {
  const [hint, drawing] = PICTURES[name]
  // The namespace is required for an SVG that is shown as an image of its own. The label comes
  // after the drawing so that it lies on top. Here the whole canvas is visible, whereas shownIn
  // enlarges it to 1500 by 1125 and moves it up by 112, so a frame 900 high cuts off about the
  // same amount above and below, and the hint is left out.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 960 720" width="960" height="720" font-family="Noto Sans CJK SC, PingFang SC, sans-serif">
  ${drawing}${label(hint)}</svg>`
}

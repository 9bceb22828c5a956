/** Pictures for seeded records. They are drawn when somebody first opens them, with different colours. */
import { escaped } from '../../html'
import { SIGNS, signed, worker, type Sign, type View } from './signs'

/**
 * A new scene needs an entry in both SCENES and TELLING, which their Record types enforce. It
 * mustn't share its name with a sign, since isSign is asked first.
 */
export type Scene = 'roof' | 'cabinet' | 'store' | 'helmet' | 'portrait'

export interface Drawing {
  /** A place, or a sign for what the picture is about. */
  scene: Scene | Sign
  /**
   * Only signs use it; a scene ignores it.
   */
  view?: View
  /** A text in the picture. */
  title?: string
  /**
   * Together with a title it makes a banner, or the second row of the watermark if `taken` is set.
   * Without a title it isn't shown.
   */
  line?: string
  /** Looks like a photo from a site, with the text as a small watermark that thumbnails don't cut off. */
  taken?: boolean
  /** Any number, which chooses one of the colours. */
  hue?: number
  width?: number
  height?: number
}

/** Muted colours near the brand's blue, different enough to distinguish pictures in a list. */
const HUES = [
  [190, 40],
  [228, 36],
  [212, 46],
  [168, 32],
  [34, 36],
] as const

/**
 * Everything is drawn on a canvas of 1500 by 900; width and height only set the outer size and so
 * the part that is cut off. A title with a line gives a banner, a title with `taken` a watermark,
 * and a title alone a band across the middle.
 */
export function draw({ scene, view, title, line, taken, hue = 212, width = 1500, ...size }: Drawing): string {
  const isPoster = title && line && !taken
  // The default height depends on isPoster, so it can't stand in the parameter list with the other
  // defaults.
  const { height = isPoster ? 450 : 900 } = size
  // The hue only selects an entry and isn't the colour itself: 212 / 30 rounds to 7, and 7 % 5 is
  // 2, the third pair.
  const [own, strength] = HUES[Math.round(hue / 30) % HUES.length]!
  // The saturation is given relative to 62 and scaled to the strength of the chosen colour. With a
  // strength of 46, `tone(34, 80)` gets 80 * 46 / 62, about 59%.
  const tone = (light: number, full = 62, turn = 0) =>
    `hsl(${own + turn} ${Math.round((full * strength) / 62)}% ${light}%)`
  const shown = isSign(scene)
    ? signed(scene, view)
    : `<rect y="-300" width="1500" height="301" fill="${tone(62)}"/><rect width="1500" height="900" fill="url(#sky)"/>${SCENES[scene](tone)}`
  const seen = isPoster
    ? poster(title, line, {
        deep: isSign(scene) ? `hsl(${SIGNS[scene][0]} 46% 32%)` : tone(34, 80),
        shown: `<g transform="${toTheRight(scene)}">${shown}</g>`,
        // A tall picture is the cover of a film, with a play button in the middle.
        lift: height / width > 0.5 ? 180 : 0,
      })
    : shown + (title ? (taken ? watermark(title, line) : band(tone, title)) : '')
  // The gradient starts with the tone of the plain rectangle above the scene, so no edge shows
  // where they meet.
  return picture(
    seen,
    { width, height },
    `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="${tone(62)}"/><stop offset="1" stop-color="${tone(90, 70, 20)}"/></linearGradient>`,
  )
}

/**
 * "slice" fills the outer size and cuts off what is too much, evenly at both sides: 1500 by 450
 * shows only the heights 225 to 675. The drawing is inserted as it is, so texts must be escaped
 * before.
 */
const picture = (
  seen: string,
  { width, height }: { width: number; height: number },
  defs = '',
) => `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 1500 900"
    preserveAspectRatio="xMidYMid slice" font-family="Noto Sans CJK SC, PingFang SC, Microsoft YaHei, sans-serif">
    <defs>${defs}</defs>
    ${seen}
  </svg>`

/** A drawing, 1500 by 900, as a photo from a site: with a watermark. */
export const stamped = (seen: string, title: string, line: string): string =>
  picture(seen + watermark(title, line), { width: 1500, height: 900 })

const isSign = (scene: Scene | Sign): scene is Sign => Object.hasOwn(SIGNS, scene)

/** The most characteristic part of each scene: left, top, width and height. */
const TELLING: Record<Scene, [number, number, number, number]> = {
  helmet: [420, 290, 680, 500],
  cabinet: [215, 130, 1110, 660],
  roof: [640, 60, 860, 720],
  store: [250, 230, 1000, 500],
  portrait: [300, 100, 900, 760],
}

/** Scales the scene so that this part fills the right third of a banner. */
function toTheRight(scene: Scene | Sign): string {
  const [left, top, width, height] = isSign(scene) ? [350, 80, 800, 740] : TELLING[scene]
  // The larger ratio makes the part fill 550 by 450 in both directions; what is too wide is hidden
  // by the banner's mask. For the helmets that is the larger of 0.81 and 0.9.
  const scale = Math.max(550 / width, 450 / height)
  // Moves the middle of the part to 1225, 450, the centre of the strip from 950 to 1500. A scaled
  // roof starts about 181 below the banner's top, so the space above shows the scene from about
  // -283. This is why skies and walls begin at -300 and grounds reach down to 1200.
  return `translate(${1225 - scale * (left + width / 2)} ${450 - scale * (top + height / 2)}) scale(${scale})`
}

/** A banner with a text on a dark background, and the scene at its right. */
function poster(
  title: string,
  line: string,
  { deep, shown, lift }: { deep: string; shown: string; lift: number },
) {
  // A Chinese character is as wide as the font size, so the title takes at most 840 from 90 and
  // ends before the scene at 950. Ten characters get 84, nine or fewer 88.
  const size = Math.min(88, 840 / title.length)
  // Up to 14 characters fit on one line at the full size of 60. A longer text breaks after its
  // commas, which stay at the line's end: 16 characters with a comma in ninth place give 9 and 7.
  const lines =
    line.length <= 14
      ? [line]
      : line.includes('，')
        ? line.split(/(?<=，)/)
        : linesOf(line, Math.ceil(line.length / 2))
  // Each further line moves the title up by 36, about half the distance between lines, so the
  // block stays near the middle. One line gives 440, two give 404, both within what a flat banner
  // shows.
  const top = 476 - 36 * lines.length - lift
  // The mask hides what is black, so the scene fades in over the first 6% of its strip, 33 units,
  // instead of starting with a hard edge.
  return `<defs>
      <linearGradient id="fade"><stop stop-color="#000"/><stop offset=".06" stop-color="#fff"/></linearGradient>
      <mask id="right" maskUnits="userSpaceOnUse" x="950" y="0" width="550" height="900"><rect x="950" width="550" height="900" fill="url(#fade)"/></mask>
    </defs>
    <rect width="1500" height="900" fill="${deep}"/><g mask="url(#right)">${shown}</g>
    <text x="90" y="${top}" font-size="${size}" font-weight="700" fill="#fff">${escaped(title)}</text>
    ${lines.map((text, i) => `<text x="92" y="${top + 94 + i * 74}" font-size="${Math.min(60, 840 / text.length)}" fill="#fff">${escaped(text)}</text>`).join('')}`
}

/**
 * With or without a second row the mark ends at 850. It starts at 320, just inside a square cut
 * from the middle, which shows 300 to 1200.
 */
function watermark(title: string, line?: string) {
  const head = Math.min(38, 570 / title.length)
  return `<g transform="translate(320 ${line ? 690 : 770})"><rect width="620" height="80" rx="12" fill="#1664d0"/>
    <text x="26" y="${line ? 47 : 54}" font-size="${head}" font-weight="700" fill="#fff">${escaped(title)}</text>
    ${
      line
        ? `<path d="M0 68h620v80a12 12 0 0 1-12 12H12a12 12 0 0 1-12-12z" fill="#f4f6f9"/>
    <text x="26" y="126" font-size="${Math.min(34, 570 / line.length)}" fill="#1d2129">${escaped(line)}</text>`
        : ''
    }</g>`
}

/** A name across the middle, where thumbnails don't cut it off. */
const band = (
  tone: Tone,
  title: string,
) => `<rect y="350" width="1500" height="200" fill="${tone(34, 80)}" opacity=".92"/>
    <text x="750" y="482" font-size="${Math.min(92, 840 / title.length)}" font-weight="700" text-anchor="middle" fill="#fff">${escaped(title)}</text>`

type Tone = (light: number, full?: number, turn?: number) => string

const repeat = (count: number, part: (index: number) => string) =>
  Array.from({ length: count }, (_, i) => part(i)).join('')

const skyline = (tone: Tone) =>
  repeat(16, (i) => {
    // Looks irregular but is the same each time: the first heights are 120, 217, 314 and 201. The
    // houses all stand on the ground line at 620.
    const height = 120 + ((i * 97) % 210)
    return `<rect x="${i * 96 - 20}" y="${620 - height}" width="84" height="${height}" fill="${tone(74 - (i % 3) * 4, 38)}"/>`
  })

/**
 * Later shapes cover earlier ones, so each scene goes from the background to the front. Colours
 * that should follow the picture's hue come from `tone`; the fixed ones stay the same in every
 * picture.
 */
const SCENES: Record<Scene, (tone: Tone) => string> = {
  roof: (tone) => `
    <circle cx="1220" cy="180" r="86" fill="#fff4c9"/>
    ${skyline(tone)}
    <path d="M0 620H1500V1200H0z" fill="${tone(46, 16)}"/>
    <path d="M0 620H1500V640H0z" fill="${tone(36, 16)}"/>
    ${repeat(
      5,
      (i) => `<g transform="translate(${110 + i * 270} 690)">
      <path d="M40 0h200l-34 120H6z" fill="${tone(26, 60)}"/>
      <path d="M40 0h200l-5 18H36zM28 44h196M17 82h196M90 0 56 120M140 0l-34 120M190 0l-34 120" stroke="${tone(58, 60)}" stroke-width="4" fill="none"/>
      <path d="M40 120v34M180 120v34" stroke="#4b5563" stroke-width="9"/></g>`,
    )}`,
  cabinet: (tone) => `
    <rect y="-300" width="1500" height="1200" fill="${tone(88, 20)}"/><rect y="760" width="1500" height="440" fill="${tone(66, 12)}"/>
    ${repeat(
      4,
      (i) => `<g transform="translate(${230 + i * 275} 150)">
      <rect width="250" height="620" rx="10" fill="${tone(97, 20)}" stroke="${tone(70, 16)}" stroke-width="4"/>
      <rect x="34" y="46" width="182" height="104" rx="8" fill="${tone(22, 40)}"/>
      <path d="M54 118l32-34 30 20 36-44 42 30" stroke="#4ade80" stroke-width="6" fill="none"/>
      ${repeat(3, (n) => `<circle cx="${66 + n * 58}" cy="196" r="13" fill="${['#22c55e', '#22c55e', i === 2 ? '#ef4444' : '#facc15'][n]}"/>`)}
      ${repeat(9, (n) => `<rect x="40" y="${400 + n * 20}" width="170" height="8" rx="4" fill="${tone(84, 14)}"/>`)}
      <rect x="216" y="260" width="12" height="92" rx="6" fill="#6b7280"/></g>`,
    )}`,
  // The eight stripes of the awning are 112.5 wide, together 900, exactly the width of the
  // building.
  store: (tone) => `
    ${skyline(tone)}
    <rect y="620" width="1500" height="580" fill="#9ca3af"/>
    <rect x="300" y="300" width="900" height="420" rx="12" fill="#f9fafb"/>
    <rect x="270" y="250" width="960" height="104" rx="12" fill="${tone(42)}"/>
    ${repeat(8, (i) => `<path d="M${300 + i * 112.5} 354h112.5v36a56 56 0 0 1-112.5 0z" fill="${i % 2 ? '#fff' : tone(55)}"/>`)}
    <rect x="350" y="470" width="320" height="190" rx="8" fill="${tone(82, 50)}"/>
    <rect x="760" y="470" width="170" height="250" fill="${tone(76, 50)}"/><rect x="960" y="470" width="190" height="190" rx="8" fill="${tone(82, 50)}"/>`,
  helmet: (tone) => `
    ${skyline(tone)}
    <path d="M0 640H1500V1200H0z" fill="${tone(34, 24)}"/>
    <g transform="translate(600 500)">${worker(tone(36), '#facc15', '#eab308')}</g>
    <g transform="translate(900 530)">${worker('#f97316', '#fff', '#e5e7eb')}</g>`,
  portrait: (tone) => `
    <rect y="-300" width="1500" height="1600" fill="${tone(80, 44)}"/>
    <g transform="translate(750 480)">
      <path d="M-330 420c0-230 130-300 330-300s330 70 330 300v400h-660z" fill="${tone(32)}"/>
      <path d="M-70 100h140v80a70 70 0 0 1-140 0z" fill="#e5b48d"/>
      <ellipse cy="-40" rx="170" ry="200" fill="#f3c9a5"/>
      <path d="M-182-30c-30-220 90-270 190-262 120-6 200 74 174 262-20-90-70-130-170-134-100 6-170 40-194 134z" fill="#2b2118"/>
      <circle cx="-62" cy="-20" r="13"/><circle cx="62" cy="-20" r="13"/>
      <path d="M-50 72q50 40 100 0" stroke="#9a4f3a" stroke-width="10" fill="none" stroke-linecap="round"/></g>`,
}

export interface Sheet {
  /**
   * It isn't broken into lines: at a size of 54, more than 18 Chinese characters are wider than
   * the red rule above.
   */
  title: string
  /** Paragraphs; in a table's row, "|" separates name and value. */
  text: string[]
}

const LINE = 52
/**
 * The text is escaped but `look` goes in as raw attributes, so it must come from the code and not
 * from data.
 */
const words = (x: number, y: number, text: string, look = 'fill="#222"') =>
  `<text x="${x}" y="${y}" font-size="33" ${look}>${escaped(text)}</text>`

/**
 * Breaks a text into lines with at most this number of characters, but not within numbers or words, or before a comma.
 */
function linesOf(text: string, most: number): string[] {
  // Starts with an empty line, so even an empty text answers one line and a table row without a
  // value keeps its height.
  const lines = ['']
  let room = most
  // A piece is a run of up to 30 ASCII signs or a single other character, each with the
  // punctuation mark after it. So "IPC-200，" stays whole, and no line starts with a comma that
  // follows a character.
  for (const piece of text.match(/(?:[!-~]{1,30}|.)[，。；：、]?/gu) ?? []) {
    // ASCII signs count as 0.6 of a Chinese character: "IPC-200，" takes 7 * 0.6 + 1 = 5.2.
    const width = [...piece].reduce((sum, sign) => sum + (sign < '\x7f' ? 0.6 : 1), 0)
    if (width > room) {
      lines.push('')
      room = most
    }
    lines[lines.length - 1] += piece
    room -= width
  }
  return lines
}

/** A page in A4 with a heading, text and tables. */
export function sheet({ title, text }: Sheet): string {
  // The position moves down with each paragraph, so the paragraphs must be handled in order. y is
  // raised first, and the lines are then placed back from it.
  let y = 290
  const parts = text.map((paragraph) => {
    const [name = '', value] = paragraph.split('|')
    if (value === undefined) {
      const lines = linesOf(`　　${paragraph}`, 30)
      // One more line than the text has, as a gap. A first paragraph of two lines raises y from
      // 290 to 446, with its lines at 342 and 394.
      y += LINE * (lines.length + 1)
      return lines.map((line, i) => words(120, y - LINE * (lines.length - i), line)).join('')
    }
    const lines = linesOf(value, 22)
    // A first row with one line raises y from 290 to 370: its text stands at 318 and the rule
    // below it at 340.
    y += LINE * lines.length + 28
    return `${words(140, y - LINE * lines.length, name, 'fill="#666"')}
      ${lines.map((line, i) => words(400, y - LINE * (lines.length - i), line)).join('')}
      <path d="M120 ${y - 30}H1120" stroke="#ddd" stroke-width="2"/>`
  })
  // The page has a fixed height and there is no second one, so the text must end above the footer
  // at 1680.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1240" height="1754"
    font-family="Noto Sans CJK SC, PingFang SC, Microsoft YaHei, sans-serif">
    <rect width="1240" height="1754" fill="#fff"/><rect x="110" y="90" width="1020" height="6" fill="#c8102e"/>
    <text x="620" y="210" font-size="54" font-weight="700" text-anchor="middle">${escaped(title)}</text>
    ${parts.join('')}
    <text x="1120" y="1680" font-size="26" fill="#888" text-anchor="end">澜图技术服务中心</text></svg>`
}

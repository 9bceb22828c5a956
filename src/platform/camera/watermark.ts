import type { Size } from './crop'

/** The content and look of a photo's watermark. */
export interface Watermark {
  title: string
  /** One line each. */
  content: string
  /** Of the grounds, in per cent. Words are always opaque. */
  waterOpacity: number
  /** Where it stands while it has no place of its own: "0" bottom left, "1" top left, "2" bottom right, "3" top right. */
  placeLabel: string
  /** Per cent, 100 is normal. */
  sliderSize: number
  sliderWidth: number
  /** Its upper left corner in half points of the view. */
  waterX?: number | ''
  waterY?: number | ''
  titleBgColor: string
  titleTxtColor: string
  contentBgColor: string
  contentTxtColor: string
  /** The address of a picture beside the title. */
  titleLogo?: string
  /** The template's layout; without one, a title over its lines. */
  templateType?: number
  /** Of words in their normal size, 11; for the title 13 is usual. */
  titleWordsSize?: number
  contentWordsSize?: number
  /** A fixed text that some layouts set above the title. */
  heading?: string
  /** The layout for signing in shows hour and town large. */
  clock?: string
  area?: string
}

export interface Box extends Size {
  x: number
  y: number
}

type Pen = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D

const FONT = "'PingFang SC', 'HarmonyOS Sans SC', 'Noto Sans CJK SC', 'Noto Sans SC', sans-serif"
/** In points of the view. Smaller than `least` nobody could read it in the photo. */
const normal = 13
const least = 10
/** Around the watermark. */
export const margin = 9

interface Row {
  text: string
  /** Values stand below each other, clear of their names. */
  indent: number
  name?: string
}

/** A part of the watermark as wide as itself, on a ground of its own. */
interface Band {
  rows: Row[]
  font: string
  /** Of its letters. */
  size: number
  height: number
  ground: string
  ink: string
  /** The room of a picture before its words, or alone. */
  logo?: Size
  /** A sign stands before its words. */
  sign?: boolean
}

interface Layout extends Size {
  size: number
  /** The room left of the bands, for what stands there large. */
  aside: number
  bands: Band[]
}

type Logo = CanvasImageSource & Size

/**
 * Draws the watermark into a picture and answers its position and size. Preview and photo are both drawn by this
 * function; `unit` is how many of the picture's pixels make one point of the view.
 */
export function drawWatermark(
  pen: Pen,
  water: Watermark,
  { width, height, unit }: Size & { unit: number },
  logo?: Logo,
): Box {
  if (!water.title && !water.content && !water.clock) return { x: 0, y: 0, width: 0, height: 0 }
  pen.save()
  // Letters keep their proportions at every size, so that the photo's lines end where the preview's do.
  if ('textRendering' in pen) pen.textRendering = 'geometricPrecision'
  pen.textBaseline = 'middle'
  pen.lineJoin = 'round'
  const room = { width: width - 2 * margin * unit, height: height - 2 * margin * unit }
  const layout = fit(pen, water, room, Math.min(width, height), unit, logo)
  const box = {
    ...placeOf(water, layout, { width, height }, unit),
    width: layout.width,
    height: layout.height,
  }
  paint(pen, water, box, layout, logo)
  pen.restore()
  return box
}

/** Chooses the layout, and makes a watermark that is too tall for the picture wider first, then smaller. */
function fit(pen: Pen, water: Watermark, room: Size, side: number, unit: number, logo?: Logo): Layout {
  const scale = Math.max((water.sliderSize || 100) / 100, least / normal)
  const asked = side * 0.72 * scale * ((water.sliderWidth || 100) / 100)
  let width = Math.min(asked, room.width)
  let size = normal * scale * unit
  let layout = lay(pen, water, width, size, logo)
  while (layout.height > room.height && size > unit) {
    if (width < room.width) width = Math.min(width * 1.2, room.width)
    else size *= 0.9
    layout = lay(pen, water, width, size, logo)
  }
  return layout
}

/** Layouts by the template's type. */
const signIn = 30
const untitled = [signIn, 40]
const branded = [50, 90, 100]
const headed = [60, 80]
const signed = [10, 20, 70, ...branded, ...headed]

function lay(pen: Pen, water: Watermark, width: number, size: number, logo?: Logo): Layout {
  const type = Number(water.templateType)
  const { titleBgColor, titleTxtColor, contentBgColor, contentTxtColor, heading = '' } = water
  const titleSize = size * (water.titleWordsSize ? water.titleWordsSize / 11 : 1.15)
  const textSize = size * ((water.contentWordsSize || 11) / 11)
  const title = { font: titleFont(titleSize), size: titleSize, ground: titleBgColor, ink: titleTxtColor }
  const text = { font: contentFont(textSize), size: textSize, ground: contentBgColor, ink: contentTxtColor }
  const aside = type === signIn && water.clock ? asideOf(pen, water, size) : 0
  const inner = width - aside - 1.4 * size
  const bands: Band[] = []

  /** A line of words, with a picture and a sign before them where they have any. */
  function head(words: string, style: typeof title, picture?: Size, sign = false) {
    const taken = (picture ? picture.width + 0.4 * size : 0) + (sign ? 1.5 * style.size : 0)
    pen.font = style.font
    const rows = words ? breakText(pen, words, inner - taken) : []
    const height = Math.max(rows.length * 1.3 * style.size, picture?.height ?? 0) + 0.9 * size
    bands.push({ ...style, rows, height, logo: picture, sign })
  }

  const small = logo && sized(logo, 3.2 * size, 1.6 * size)
  const isHeaded = headed.includes(type) && !!(heading || small)
  if (untitled.includes(type)) {
    if (logo) head('', text, sized(logo, inner, 2.8 * size))
  } else {
    const isDark = lightness(colour(pen, contentBgColor, '#ffffff')) < 0.18
    const plain = { ...title, ground: contentBgColor, ink: isDark ? '#ffffff' : '#000000' }
    if (isHeaded) head(heading, plain, small)
    const inTitle = signed.includes(type) && !branded.includes(type) ? undefined : small
    if (water.title) head(water.title, title, inTitle, signed.includes(type))
  }

  const lines = water.content ? water.content.split('\n') : []
  const shown = isHeaded ? lines.filter((line) => line !== heading) : lines
  if (shown.length) {
    const rows = columns(pen, shown, text.font, inner)
    bands.push({ ...text, rows, height: rows.length * 1.5 * textSize + 0.9 * size })
  }
  const height = Math.max(
    bands.reduce((sum, band) => sum + band.height, 0),
    aside && 4.6 * size,
  )
  return { width, height, size, aside, bands }
}

/** Scales a picture to fit into this space. */
function sized({ width, height }: Size, most: number, high: number): Size {
  const scale = Math.min(most / width, high / height)
  return { width: width * scale, height: height * scale }
}

const clockSize = 2.6
function asideOf(pen: Pen, { clock = '', area = '' }: Watermark, size: number): number {
  pen.font = titleFont(size * clockSize)
  const hour = pen.measureText(clock).width
  pen.font = contentFont(size)
  return Math.max(hour, Math.min(pen.measureText(area).width, hour * 1.3)) + 0.8 * size
}

/** Lays out lines as two columns: names, and values below each other. */
function columns(pen: Pen, texts: string[], font: string, inner: number): Row[] {
  pen.font = font
  const lines = texts.map(namedLine)
  const names = lines.map(({ name }) => pen.measureText(name).width)
  const column = Math.max(0, ...names.filter((name) => name < inner * 0.45))
  return lines.flatMap(({ name, value }, index): Row[] => {
    if (!name || names[index]! > column) return breakText(pen, name + value, inner)
    const rows = breakText(pen, value, inner - column)
    return rows.map((row, at) => ({ ...row, indent: column, name: at ? '' : name }))
  })
}

function namedLine(line: string): { name: string; value: string } {
  const [, name = '', value = line] = /^([^：]{1,10}：)(.*)$/su.exec(line) ?? []
  return { name, value }
}

const titleFont = (size: number) => `600 ${size}px ${FONT}`
const contentFont = (size: number) => `500 ${size}px ${FONT}`

/**
 * Where a line may break: numbers and Latin words stay whole where they can, and no row begins with a closing
 * punctuation mark.
 */
const pieces = /[\w.:+\-/]+[，。、；：！？）》”%]*|[（《“]*.[，。、；：！？）》”]*/gsu

function breakText(pen: Pen, text: string, width: number): Row[] {
  const rows: Row[] = []
  let row = ''
  const end = () => {
    rows.push({ text: row, indent: 0 })
    row = ''
  }
  const fits = (text: string) => pen.measureText(text).width <= width
  for (const piece of text.match(pieces) ?? []) {
    if (fits(row + piece)) row += piece
    else if (fits(piece)) {
      end()
      row = piece.trimStart()
    } else
      for (const sign of piece) {
        if (row && !fits(row + sign)) end()
        row += sign
      }
  }
  end()
  return rows
}

/** The watermark's position: where the user dragged it, or in its corner, and always inside the picture. */
function placeOf(water: Watermark, own: Size, picture: Size, unit: number): { x: number; y: number } {
  const edge = margin * unit
  const last = { x: picture.width - own.width - edge, y: picture.height - own.height - edge }
  const { waterX, waterY, placeLabel } = water
  const set = Number.isFinite(waterX) && Number.isFinite(waterY)
  const x = set ? (Number(waterX) / 2) * unit : placeLabel === '2' || placeLabel === '3' ? last.x : edge
  const y = set ? (Number(waterY) / 2) * unit : placeLabel === '1' || placeLabel === '3' ? edge : last.y
  return { x: Math.max(edge, Math.min(x, last.x)), y: Math.max(edge, Math.min(y, last.y)) }
}

function paint(pen: Pen, water: Watermark, box: Box, layout: Layout, logo?: Logo) {
  const { size, bands, aside } = layout
  const opacity = Math.min(Math.max(water.waterOpacity / 100, 0), 1)
  const left = box.x + aside
  const height = bands.reduce((sum, band) => sum + band.height, 0)

  pen.save()
  pen.beginPath()
  pen.roundRect(left, box.y, box.width - aside, height, size * 0.4)
  pen.clip()
  pen.globalAlpha = opacity
  let top = box.y
  for (const band of bands) {
    pen.fillStyle = colour(pen, band.ground, '#ffffff')
    // Without a gap, which the seam of two soft edges would be.
    pen.fillRect(left, Math.floor(top), box.width - aside, Math.ceil(band.height) + 1)
    top += band.height
  }
  pen.restore()

  function write(words: string, x: number, middle: number, edge?: string) {
    if (!words) return
    if (edge) pen.strokeText(words, x, middle)
    pen.fillText(words, x, middle)
  }
  function ready(ink: string, ground: string, shows: number, letters: number) {
    pen.fillStyle = ink
    const edge = edgeOf(ink, ground, shows)
    if (edge) pen.strokeStyle = edge
    pen.lineWidth = letters * 0.2
    return edge
  }

  top = box.y
  for (const band of bands) {
    const middle = top + band.height / 2
    let x = left + size * 0.7
    if (logo && band.logo) {
      pen.drawImage(logo, x, middle - band.logo.height / 2, band.logo.width, band.logo.height)
      x += band.logo.width + 0.4 * size
    }
    const ink = colour(pen, band.ink, '#111111')
    const edge = ready(ink, colour(pen, band.ground, '#ffffff'), opacity, band.size)
    if (band.sign) {
      drawSign(pen, x, middle, band.size, ink)
      x += 1.5 * band.size
    }
    pen.font = band.font
    const step = (band.height - 0.9 * size) / Math.max(band.rows.length, 1)
    const first = top + 0.45 * size + step / 2
    band.rows.forEach(({ text, indent, name = '' }, index) => {
      write(name, x, first + index * step, edge)
      write(text, x + indent, first + index * step, edge)
    })
    top += band.height
  }
  if (!aside) return
  // Without a background the words need an edge.
  const edge = ready('#ffffff', '#ffffff', 0, size)
  pen.font = titleFont(size * clockSize)
  write(water.clock!, box.x, box.y + size * 1.6, edge)
  pen.font = contentFont(size)
  const [town] = breakText(pen, water.area ?? '', aside - 0.4 * size)
  write(town?.text ?? '', box.x, box.y + size * 3.8, edge)
}

/** A tick in a ring. */
function drawSign(pen: Pen, x: number, middle: number, size: number, ink: string) {
  const radius = size * 0.5
  pen.save()
  pen.strokeStyle = ink
  pen.lineWidth = size * 0.12
  pen.lineCap = 'round'
  pen.beginPath()
  pen.arc(x + radius, middle, radius, 0, 2 * Math.PI)
  pen.moveTo(x + radius * 0.55, middle)
  pen.lineTo(x + radius * 0.9, middle + radius * 0.35)
  pen.lineTo(x + radius * 1.5, middle - radius * 0.3)
  pen.stroke()
  pen.restore()
}

/** Normalises a colour to "#rrggbb"; an invalid one becomes the default. */
function colour(pen: Pen, wanted: string, usual: string): string {
  pen.fillStyle = usual
  pen.fillStyle = wanted
  const read = String(pen.fillStyle)
  return read.startsWith('#') ? read : usual
}

/** The luminance of a colour, from 0 to 1. */
function lightness(hex: string): number {
  const [red, green, blue] = [1, 3, 5].map((at) => {
    const part = Number.parseInt(hex.slice(at, at + 2), 16) / 255
    return part <= 0.03928 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!
}

/**
 * The outline that keeps words readable on any photo: light for dark words and dark for light ones. On an opaque
 * background with enough contrast they need none.
 */
export function edgeOf(words: string, ground: string, opacity: number): string | undefined {
  const [one, other] = [lightness(words), lightness(ground)].sort((a, b) => b - a) as [number, number]
  const clear = (one + 0.05) / (other + 0.05) >= 2.5
  if (clear && opacity > 0.85) return
  const strength = clear ? 0.9 - opacity * 0.5 : 0.9
  return lightness(words) > 0.3 ? `rgb(0 0 0 / ${strength})` : `rgb(255 255 255 / ${strength})`
}

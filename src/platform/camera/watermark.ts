import type { Size } from './crop'

/** What a camera writes into its photos. */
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
const margin = 9

interface Row {
  text: string
  /** Values stand below each other, clear of their names. */
  indent: number
  name?: string
}

interface Layout extends Size {
  size: number
  title: Row[]
  content: Row[]
}

/**
 * Draws the watermark into a picture and answers where it stands. The preview and the photo are drawn by this
 * one function; `unit` is how many of the picture's pixels make one point of the view.
 */
export function drawWatermark(
  pen: Pen,
  water: Watermark,
  { width, height, unit }: Size & { unit: number },
  logo?: CanvasImageSource & Size,
): Box {
  if (!water.title && !water.content) return { x: 0, y: 0, width: 0, height: 0 }
  pen.save()
  // Letters keep their proportions at every size, so that the photo's lines end where the preview's do.
  if ('textRendering' in pen) pen.textRendering = 'geometricPrecision'
  pen.textBaseline = 'middle'
  pen.lineJoin = 'round'
  const room = { width: width - 2 * margin * unit, height: height - 2 * margin * unit }
  const layout = fit(pen, water, room, Math.min(width, height), unit, !!logo)
  const box = {
    ...placeOf(water, layout, { width, height }, unit),
    width: layout.width,
    height: layout.height,
  }
  paint(pen, water, box, layout, logo)
  pen.restore()
  return box
}

/** The layout that the settings ask for; what is too long for the picture gets wider, then smaller. */
function fit(pen: Pen, water: Watermark, room: Size, side: number, unit: number, logo: boolean): Layout {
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

function lay(pen: Pen, water: Watermark, width: number, size: number, logo: boolean): Layout {
  const inner = width - 1.4 * size
  pen.font = titleFont(size)
  const title = water.title ? breakText(pen, water.title, inner - (logo ? 2 * size : 0)) : []
  pen.font = contentFont(size)
  const lines = water.content ? water.content.split('\n').map(namedLine) : []
  const names = lines.map(({ name }) => pen.measureText(name).width)
  const column = Math.max(0, ...names.filter((name) => name < inner * 0.45))
  const content = lines.flatMap(({ name, value }, index): Row[] => {
    if (!name || names[index]! > column) return breakText(pen, name + value, inner)
    const rows = breakText(pen, value, inner - column)
    return rows.map((row, at) => ({ ...row, indent: column, name: at ? '' : name }))
  })
  const height = titleHeight(title, size) + contentHeight(content, size)
  return { width, height, size, title, content }
}

function namedLine(line: string): { name: string; value: string } {
  const [, name = '', value = line] = /^([^：]{1,10}：)(.*)$/su.exec(line) ?? []
  return { name, value }
}

const titleFont = (size: number) => `600 ${size * 1.15}px ${FONT}`
const contentFont = (size: number) => `500 ${size}px ${FONT}`
const titleHeight = ({ length }: Row[], size: number) => (length ? (length * 1.5 + 0.7) * size : 0)
const contentHeight = ({ length }: Row[], size: number) => (length ? (length * 1.5 + 0.9) * size : 0)

/** Numbers and foreign words stay whole where they can, and no row begins with a closing sign. */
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

/** Where the user put it, or in its corner; always whole in the picture. */
function placeOf(water: Watermark, own: Size, picture: Size, unit: number): { x: number; y: number } {
  const edge = margin * unit
  const last = { x: picture.width - own.width - edge, y: picture.height - own.height - edge }
  const { waterX, waterY, placeLabel } = water
  const set = Number.isFinite(waterX) && Number.isFinite(waterY)
  const x = set ? (Number(waterX) / 2) * unit : placeLabel === '2' || placeLabel === '3' ? last.x : edge
  const y = set ? (Number(waterY) / 2) * unit : placeLabel === '1' || placeLabel === '3' ? edge : last.y
  return { x: Math.max(edge, Math.min(x, last.x)), y: Math.max(edge, Math.min(y, last.y)) }
}

function paint(pen: Pen, water: Watermark, box: Box, layout: Layout, logo?: CanvasImageSource & Size) {
  const { size, title, content } = layout
  const head = titleHeight(title, size)
  const opacity = Math.min(Math.max(water.waterOpacity / 100, 0), 1)

  pen.save()
  pen.beginPath()
  pen.roundRect(box.x, box.y, box.width, box.height, size * 0.4)
  pen.clip()
  pen.globalAlpha = opacity
  pen.fillStyle = colour(pen, water.titleBgColor, '#638acb')
  pen.fillRect(box.x, box.y, box.width, head)
  pen.fillStyle = colour(pen, water.contentBgColor, '#ffffff')
  pen.fillRect(box.x, box.y + head, box.width, box.height - head)
  pen.restore()

  const left = box.x + size * 0.7
  let shift = 0
  if (logo && head) {
    const scale = (size * 1.6) / Math.max(logo.width, logo.height)
    const [width, height] = [logo.width * scale, logo.height * scale]
    pen.drawImage(logo, left + (size * 1.6 - width) / 2, box.y + (head - height) / 2, width, height)
    shift = size * 2
  }
  const write = (rows: Row[], top: number, ink: string, ground: string) => {
    pen.fillStyle = ink
    const edge = edgeOf(ink, ground, opacity)
    if (edge) pen.strokeStyle = edge
    pen.lineWidth = size * 0.2
    rows.forEach(({ text, indent, name }, index) => {
      const middle = top + (index + 0.5) * size * 1.5
      for (const [words, x] of [
        [name, 0],
        [text, shift + indent],
      ] as const) {
        if (!words) continue
        if (edge) pen.strokeText(words, left + x, middle)
        pen.fillText(words, left + x, middle)
      }
    })
    shift = 0
  }
  pen.font = titleFont(size)
  const titleWords = colour(pen, water.titleTxtColor, '#ffffff')
  write(title, box.y + size * 0.35, titleWords, colour(pen, water.titleBgColor, '#638acb'))
  pen.font = contentFont(size)
  const contentWords = colour(pen, water.contentTxtColor, '#111111')
  write(content, box.y + head + size * 0.45, contentWords, colour(pen, water.contentBgColor, '#ffffff'))
}

/** A colour as "#rrggbb"; what is none gives the usual one. */
function colour(pen: Pen, wanted: string, usual: string): string {
  pen.fillStyle = usual
  pen.fillStyle = wanted
  const read = String(pen.fillStyle)
  return read.startsWith('#') ? read : usual
}

/** How light a colour is, 0 to 1. */
function lightness(hex: string): number {
  const [red, green, blue] = [1, 3, 5].map((at) => {
    const part = Number.parseInt(hex.slice(at, at + 2), 16) / 255
    return part <= 0.03928 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!
}

/**
 * The edge that keeps words readable on any photo, opposite to their own colour. On an opaque ground that
 * differs from them they need none.
 */
export function edgeOf(words: string, ground: string, opacity: number): string | undefined {
  const [one, other] = [lightness(words), lightness(ground)].sort((a, b) => b - a) as [number, number]
  const clear = (one + 0.05) / (other + 0.05) >= 2.5
  if (clear && opacity > 0.85) return
  const strength = clear ? 0.9 - opacity * 0.5 : 0.9
  return lightness(words) > 0.3 ? `rgb(0 0 0 / ${strength})` : `rgb(255 255 255 / ${strength})`
}

import { LETTERS, type Words } from '@/platform/pictures/marks'

/** The colours of pen and texts. */
export const COLOR = ['#FA3534', '#F9AE3D', '#000', '#2979FF']
export const colourNames: Record<string, string> = {
  '#FA3534': '红色',
  '#F9AE3D': '橙色',
  '#000': '黑色',
  '#2979FF': '蓝色',
}
/** The widths of the pen, in the screen's pixels. */
export const LINE_SIZE = [4, 10, 16, 22]

/** The width of the text in a box. */
export const TEXTAREA_W = 100
export const TEXTAREA_H = 20
/** The smallest size of a box, with its margins and border. */
const whole = { width: TEXTAREA_W + 24, height: 70 }

/** The scale at which a picture fits into its area. */
export const getImgScale = (width: number, height: number, areaWidth: number, areaHeight: number): number =>
  width / height >= areaWidth / areaHeight ? areaWidth / width : areaHeight / height

export interface Area {
  width: number
  height: number
}

/** A new text box in the middle of the photo. */
export const newText = (color: string, { width, height }: Area): Words => ({
  text: '',
  color,
  left: width / 2 - TEXTAREA_W / 2,
  top: height / 2 - TEXTAREA_H / 2,
})

/** The height of a box with this number of lines. No line may be below the photo. */
const heightOf = (rows: number) => Math.max(whole.height, rows * LETTERS.height + 2 * LETTERS.margin + 4)

/** Whether a box of this size may be at this position; otherwise it stays where it was. */
export const fits = (left: number, top: number, area: Area, rows = 1): boolean =>
  left >= 0 && left <= area.width - whole.width && top >= 0 && top <= area.height - heightOf(rows)

/** The top of a box after it has grown: it moves up if it would reach below the photo. */
export const raised = (top: number, area: Area, rows: number): number =>
  Math.max(0, Math.min(top, area.height - heightOf(rows)))

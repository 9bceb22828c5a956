import { LETTERS, type Words } from '@/platform/pictures/marks'

/** For pen and words. */
export const COLOR = ['#FA3534', '#F9AE3D', '#000', '#2979FF']
export const colourNames: Record<string, string> = {
  '#FA3534': '红色',
  '#F9AE3D': '橙色',
  '#000': '黑色',
  '#2979FF': '蓝色',
}
/** The pen's widths, in points of the screen. */
export const LINE_SIZE = [4, 10, 16, 22]

/** The room for words in a box, and the least height of a box. */
export const TEXTAREA_W = 100
export const TEXTAREA_H = 20
/** What a box takes at least, with its margins and its border. */
const whole = { width: TEXTAREA_W + 24, height: 70 }

/** How many points of the screen one pixel takes, for a picture that fills its room along one side. */
export const getImgScale = (width: number, height: number, areaWidth: number, areaHeight: number): number =>
  width / height >= areaWidth / areaHeight ? areaWidth / width : areaHeight / height

export interface Area {
  width: number
  height: number
}

/** A new box, in the middle of the photo. */
export const newText = (color: string, { width, height }: Area): Words => ({
  text: '',
  color,
  left: width / 2 - TEXTAREA_W / 2,
  top: height / 2 - TEXTAREA_H / 2,
})

/** How high a box with so many lines is; no line may end up below the photo. */
const heightOf = (rows: number) => Math.max(whole.height, rows * LETTERS.height + 2 * LETTERS.margin + 4)

/** Where a box of so many lines may lie. Beyond, it stays where it was. */
export const fits = (left: number, top: number, area: Area, rows = 1): boolean =>
  left >= 0 && left <= area.width - whole.width && top >= 0 && top <= area.height - heightOf(rows)

/** A box that has grown beyond the photo's lower edge rises. */
export const raised = (top: number, area: Area, rows: number): number =>
  Math.max(0, Math.min(top, area.height - heightOf(rows)))

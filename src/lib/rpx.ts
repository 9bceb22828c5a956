/** The widest that a phone is, in px, as for the styles that the build turns. */
const WIDEST = 500
const round = (size: number) => +size.toFixed(4)

/** Turns the `rpx` of a style text that is only known at run time into `vw`, as the build does for style sheets. */
export const inVw = (style: string): string =>
  style.replace(
    /(-?[\d.]+)rpx\b/g,
    (_, size: string) =>
      `${+size < 0 ? 'max' : 'min'}(${round(+size / 7.5)}vw, ${round((+size * WIDEST) / 750)}px)`,
  )

/** Turns the `rpx` of a style text that is only known at run time into `vw`, as the build does for style sheets. */
export const inVw = (style: string): string =>
  style.replace(/(-?[\d.]+)rpx\b/g, (_, size: string) => `${+(+size / 7.5).toFixed(4)}vw`)

/** The colours that a watermark's grounds can have. */
export const grounds = [
  '#D7000F',
  '#AB6C42',
  '#D0BB82',
  '#559856',
  '#6ABEC8',
  '#638ACB',
  '#000000',
  '#878787',
  '#FFFFFF',
]
/** Those of its words, as the camera offers them. */
export const inks = ['#FEFCD7', '#D7000F', '#000000', '#CCCCCC', '#FFFFFF']
/** And as the editor of templates does. */
export const templateInks = ['#FFF179', '#EF2B3A', '#000000', '#D5D5D5', '#FFFFFF']

/** The colours for the background of a watermark. */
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
/** The colours for its text, in the camera. */
export const inks = ['#FEFCD7', '#D7000F', '#000000', '#CCCCCC', '#FFFFFF']
/** The colours for its text, in the editor of templates. */
export const templateInks = ['#FFF179', '#EF2B3A', '#000000', '#D5D5D5', '#FFFFFF']

import type { IconNode } from 'lucide'

type Shape = Record<string, string | number | undefined>

/** Converts the shapes of an SVG drawing into paths. */
const paths: Record<string, (shape: Shape) => string> = {
  path: ({ d }) => `${d}`,
  line: ({ x1, y1, x2, y2 }) => `M${x1} ${y1}L${x2} ${y2}`,
  polyline: ({ points }) => `M${points}`,
  polygon: ({ points }) => `M${points}z`,
  circle: ({ cx, cy, r }) =>
    `M${+cx! - +r!} ${cy}a${r} ${r} 0 1 0 ${2 * +r!} 0a${r} ${r} 0 1 0 ${-2 * +r!} 0`,
  ellipse: ({ cx, cy, rx, ry }) =>
    `M${+cx! - +rx!} ${cy}a${rx} ${ry} 0 1 0 ${2 * +rx!} 0a${rx} ${ry} 0 1 0 ${-2 * +rx!} 0`,
  rect({ x = 0, y = 0, width, height, rx: r = 0 }) {
    const corner = (right: number, down: number) => `a${r} ${r} 0 0 1 ${right} ${down}`
    const [across, down, turn] = [+width! - 2 * +r, +height! - 2 * +r, +r]
    return `M${+x + turn} ${y}h${across}${corner(turn, turn)}v${down}${corner(-turn, turn)}h${-across}${corner(-turn, -turn)}v${-down}${corner(turn, -turn)}z`
  },
}

/** Merges a drawing into one path, which halves the elements of a page full of icons. */
export const outline = (drawing: IconNode): string =>
  // A path may start with a relative command, so each one starts at the origin.
  drawing.map(([kind, shape]) => `M0 0${paths[kind]!(shape)}`).join('')

/*
 * Draws a map tile as SVG text. `tile` turns the zoom level, column and row into a square in
 * projected metres and paints from the bottom up: parks, blocks, smaller roads, lakes, the widest
 * roads, and finally names. Each shape comes from the number of its grid cell, fed to
 * `pseudoRandom` or to a sine. Changing a grid distance, salt or factor therefore moves things on
 * the whole map.
 */
import { cities, named } from './places'

/**
 * Draws the tiles of the app's maps. Lakes, parks, roads and blocks are computed from their position, so that
 * neighbouring tiles fit together and a place looks the same at every zoom level.
 */
const SIZE = 256
/**
 * The side of the square world in projected metres; the longitudes from -180 to 180 span it
 * exactly.
 */
const WORLD = 40_075_016.686

const xOf = (longitude: number) => ((longitude + 180) / 360) * WORLD
/**
 * The Mercator projection, with 0 in the north and values growing southwards: the equator gives
 * half of `WORLD`. At the poles the logarithm is infinite, so they have no position.
 */
const yOf = (latitude: number) => {
  const sine = Math.sin((latitude * Math.PI) / 180)
  return (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * WORLD
}

/** A pseudo-random number from 0 to 1, which is always the same for a cell. */
function pseudoRandom(x: number, y: number, salt: number): number {
  // The fraction of a large product looks random but depends only on the input. `Math.floor` keeps
  // it from 0 to below 1 for negative products too: -0.3 becomes 0.7. Different salts give one
  // cell several unrelated values.
  const mixed = Math.sin(x * 127.1 + y * 311.7 + salt * 74.7) * 43758.5453
  return mixed - Math.floor(mixed)
}

interface Roads {
  /** The distance between two of them in metres. */
  apart: number
  /**
   * The lowest zoom level at which these roads are drawn.
   */
  from: number
  /**
   * In pixels of the tile, not in metres.
   */
  width: (zoom: number) => number
  colour: string
  edge: string
}

/**
 * From the narrowest to the widest, since later ones are painted over earlier ones. The last entry
 * also marks the point at which the lakes are drawn, so the widest roads have to stay there.
 */
const ROADS: Roads[] = [
  { apart: 130, from: 17, width: (zoom) => (zoom - 15) * 3, colour: '#fff', edge: '#e2ded4' },
  { apart: 390, from: 14, width: (zoom) => 3 + (zoom - 14) * 3.4, colour: '#fff', edge: '#dcd7cb' },
  { apart: 1560, from: 11, width: (zoom) => 2.6 + (zoom - 11) * 2.4, colour: '#fff4cf', edge: '#e3cf94' },
  {
    apart: 9360,
    from: 9,
    width: (zoom) => 1.6 + Math.max(0, zoom - 7) * 1.7,
    colour: '#fbd48a',
    edge: '#dba74d',
  },
]

/**
 * Width and height are full diameters in the projected metres of `xOf` and `yOf`; the ellipses
 * take half of each.
 */
const LAKES: [latitude: number, longitude: number, width: number, height: number][] = [
  [31.3058, 120.7108, 2600, 4200],
  [31.2612, 120.7021, 2500, 4800],
  [31.43, 120.79, 9500, 13000],
  [31.21, 120.22, 52000, 46000],
]

export function tile(zoom: number, column: number, row: number): string {
  // At zoom 17 a tile is WORLD / 131072, about 306 metres wide, which makes `scale` about 0.84
  // pixels per metre.
  const side = WORLD / 2 ** zoom
  const [left, top] = [column * side, row * side]
  const scale = SIZE / side
  const px = (x: number) => ((x - left) * scale).toFixed(1)
  const py = (y: number) => ((y - top) * scale).toFixed(1)
  /** The cells of a grid that a tile shows, with a margin for objects that reach into it. */
  const cells = (apart: number, margin = 1) => {
    const range = (start: number) => {
      // A tile that begins in the middle of a cell touches one cell more than its size suggests,
      // hence the extra 1. With 306 metres and cells of 130, that is 3 + 1 cells plus the margin
      // on both sides, 6 in all.
      const first = Math.floor(start / apart) - margin
      return Array.from({ length: Math.ceil(side / apart) + 2 * margin + 1 }, (_, at) => first + at)
    }
    return { columns: range(left), rows: range(top) }
  }
  const parts: string[] = []

  if (zoom >= 12) {
    const { columns, rows } = cells(1560)
    for (const x of columns)
      for (const y of rows) {
        // About a fifth of the cells get a park. It begins less than 500 metres into its cell and
        // is less than 1000 wide, so it stays within the 1560.
        if (pseudoRandom(x, y, 1) > 0.22) continue
        const [width, height] = [300 + pseudoRandom(x, y, 2) * 700, 250 + pseudoRandom(x, y, 3) * 600]
        const at = [
          x * 1560 + 200 + pseudoRandom(x, y, 4) * 300,
          y * 1560 + 200 + pseudoRandom(x, y, 5) * 300,
        ]
        parts.push(
          `<rect x="${px(at[0]!)}" y="${py(at[1]!)}" width="${width * scale}" height="${height * scale}" rx="${70 * scale}" fill="#cfe6c0"/>`,
        )
      }
  }
  // A block ends less than 12 + 18 + 26 = 56 metres into its cell of 65, so neighbouring blocks
  // don't touch.
  if (zoom >= 16) {
    const { columns, rows } = cells(65)
    for (const x of columns)
      for (const y of rows)
        if (pseudoRandom(x, y, 6) < 0.55)
          parts.push(
            `<rect x="${px(x * 65 + 12)}" y="${py(y * 65 + 12)}" width="${(18 + pseudoRandom(x, y, 7) * 26) * scale}" height="${(16 + pseudoRandom(x, y, 8) * 26) * scale}" fill="#e6e1d6"/>`,
          )
  }

  const lakes = () =>
    LAKES.map(
      ([latitude, longitude, width, height]) =>
        `<ellipse cx="${px(xOf(longitude))}" cy="${py(yOf(latitude))}" rx="${(width / 2) * scale}" ry="${(height / 2) * scale}" fill="#a9d3ee"/>`,
    )

  for (const { apart, from, width, colour, edge } of ROADS) {
    // Only main roads cross water, so the lakes are drawn before them.
    if (apart === ROADS.at(-1)!.apart) parts.push(...lakes())
    // Comes after the lakes, which are therefore drawn even at zoom levels without any roads.
    if (zoom < from) continue
    const { columns, rows } = cells(apart)
    // Roads are slightly curved, in the same way on all their tiles.
    const curve = (at: number, along: number) => Math.sin(along / (apart * 3) + at * 2.4) * apart * 0.16
    // Nine points from edge to edge, both included. The curve depends on the position in the
    // world, so two tiles compute the same point on their common edge and the road continues.
    const steps = Array.from({ length: 9 }, (_, at) => at / 8)
    const lines = [
      ...columns.map((at) =>
        steps.map((step) => `${px(at * apart + curve(at, top + step * side))} ${(step * SIZE).toFixed(1)}`),
      ),
      ...rows.map((at) =>
        steps.map(
          (step) => `${(step * SIZE).toFixed(1)} ${py(at * apart + curve(at + 0.5, left + step * side))}`,
        ),
      ),
    ].map((points) => `M${points.join('L')}`)
    const path = lines.join('')
    // The same path twice: the wider stroke below leaves 0.8 pixels of `edge` on each side. With
    // all roads of a kind in one path, the colour also covers the edges where they cross.
    parts.push(
      `<path d="${path}" stroke="${edge}" stroke-width="${width(zoom) + 1.6}"/><path d="${path}" stroke="${colour}" stroke-width="${width(zoom)}"/>`,
    )
  }

  const names =
    zoom >= 13
      ? named.map((one) => ({ ...one, name: one.poiName }))
      : cities.map((one) => ({ ...one, name: one.city }))
  for (const { name, latitude, longitude } of names) {
    // In pixels from the tile's corner. Values outside 0 to 256 are wanted, because each tile
    // draws its own part of a name that crosses the border.
    const [x, y] = [(xOf(longitude) - left) * scale, (yOf(latitude) - top) * scale]
    // A name may reach into neighbouring tiles.
    if (x < -120 || x > SIZE + 120 || y < -30 || y > SIZE + 30) continue
    parts.push(
      `<circle cx="${x}" cy="${y}" r="3.5" fill="#6b7486" stroke="#fff"/><text x="${x}" y="${y - 9}">${name}</text>`,
    )
  }

  // The group sets `fill` to none for the roads, so shapes and names need a fill of their own. The
  // names get theirs here, together with the other attributes that they share.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}" viewBox="0 0 ${SIZE} ${SIZE}">
<rect width="${SIZE}" height="${SIZE}" fill="#f4f1e9"/><g fill="none" stroke-linejoin="round">${parts
    .join('')
    .replace(
      /<text/g,
      '<text fill="#46526a" stroke="#fff" stroke-width="3" paint-order="stroke" font-size="12" text-anchor="middle" font-family="PingFang SC,Microsoft YaHei,Noto Sans CJK SC,sans-serif"',
    )}</g></svg>`
}

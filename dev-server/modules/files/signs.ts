/**
 * Signs for covers: each shows one device or matter, large enough to be recognised in a small circle. It is drawn around
 * the origin, within 330 to its sides and 300 above and below.
 */

const times = (count: number, part: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => part(index)).join('')

/**
 * `x` and `y` are the upper left corner. Without `ry`, SVG uses `rx` for both directions, so a
 * radius of half the height gives round ends: the boom of `barrier` is 56 high with radius 28. The
 * arguments go into the markup as they are, so `fill` has to be a valid SVG colour.
 */
const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`
/**
 * Placed by its centre, unlike `box`: the lens of `camera`, at x 230 with radius 96, reaches from
 * 134 to 326 and so stays just within the 330 that a sign may take.
 */
const dot = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`
/** Lines with round ends. */
const line = (path: string, stroke: string, width: number) =>
  `<path d="${path}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
/**
 * One path may hold several separate areas, which then share the fill, such as the two windows of
 * `parking`. SVG closes an open area by itself when it fills it.
 */
const shape = (path: string, fill: string) => `<path d="${path}" fill="${fill}"/>`

/**
 * These colours are shared by the signs, the worker and `signed`, so changing one changes many
 * drawings. Some shades, such as '#46526a', are written in place in several signs and don't follow
 * a change here.
 */
const WHITE = '#fff'
const PALE = '#dbe2ec'
const GREY = '#8d99ae'
const DARK = '#26324a'
const BLUE = '#4c8dff'
const GREEN = '#2fbf71'
const YELLOW = '#ffc53d'
const ORANGE = '#f97339'
const RED = '#e5484d'
const SKIN = '#f0c6a0'

/**
 * At size 1 it reaches 74 to both sides, from -100 down to 98. The yellow core has to come second,
 * because later SVG elements cover earlier ones. In `fire`, size 1.5 moved down by 130 puts it
 * between -20 and 277, inside the limit of 300.
 */
const flame = (size: number) =>
  `<g transform="scale(${size})">${shape('M4-100C20-60 74-36 74 24a74 74 0 0 1-148 0c0-34 18-52 30-76 8 18 16 24 24 26C-26-56-16-84 4-100z', ORANGE)}${shape('M2-14c8 20 34 30 34 58a36 36 0 0 1-72 0c0-26 28-34 38-58z', YELLOW)}</g>`
/**
 * Centred on the origin, 62 to both sides and 96 up and down. It takes neither place nor size, so
 * callers wrap it in a group: with scale 1.7 and moved down by 90, as in `lightning`, it reaches
 * from about -73 to 253.
 */
const bolt = (fill: string) => shape('M22-96-62 18H-8L-24 96 62-22H8z', fill)
/**
 * `x` and `y` are the middle of the mark, and `size` is half its width. For (-136, 10) and size 24
 * it starts at (-160, 10), turns at about (-143, 27) and ends at about (-112, -7), 12 thick. The
 * minus inside the path both separates two numbers and is a sign, so `size` must be positive.
 */
const tick = (x: number, y: number, size: number, stroke = GREEN) =>
  line(`M${x - size} ${y}l${size * 0.7} ${size * 0.7} ${size * 1.3}-${size * 1.4}`, stroke, size * 0.5)
/**
 * Shell first, then ridge and brim, which have to lie over it. The brim is the widest part at 236
 * to both sides, so the scale 1.3 in `hardhat` gives about 307 of the permitted 330. The parameter
 * `helmet` of `worker` is a colour that hides this function there; the worker's own helmet is
 * drawn separately.
 */
const helmet = (fill: string, shade: string) =>
  shape('M-190 40c0-150 84-210 190-210S190-110 190 40z', fill) +
  box(-36, -196, 72, 200, shade, 30) +
  box(-236, 22, 472, 52, shade, 26)

/** The hue of the ground behind each sign, and the sign. */
export const SIGNS = {
  camera: [
    212,
    box(-310, -190, 64, 250, GREY, 16) +
      line('M-270-60h90l40-40', GREY, 44) +
      box(-190, -120, 440, 210, WHITE, 60) +
      box(-220, -160, 520, 60, PALE, 30) +
      dot(230, -10, 96, DARK) +
      dot(230, -10, 58, '#3b4b6b') +
      dot(230, -10, 30, BLUE) +
      dot(212, -28, 10, WHITE) +
      dot(-120, 30, 12, GREEN),
  ],
  dome: [
    224,
    box(-250, -250, 500, 70, PALE, 24) +
      shape('M-210-190h420v60a210 210 0 0 1-420 0z', WHITE) +
      shape('M-170-100h340a170 170 0 0 1-340 0z', DARK) +
      dot(0, -20, 66, '#3b4b6b') +
      dot(0, -20, 36, BLUE) +
      dot(-18, -38, 12, WHITE) +
      line('M-200 150l-90 110M200 150l90 110M0 180v110', WHITE, 20),
  ],
  lightning: [
    234,
    shape('M-230 0a110 110 0 0 1 20-218 170 170 0 0 1 320-20 130 130 0 0 1 90 238z', WHITE) +
      `<g transform="translate(0 90) scale(1.7)">${bolt(YELLOW)}</g>` +
      line('M-90 270h180', DARK, 20),
  ],
  parking: [
    100,
    box(-280, -280, 250, 250, BLUE, 44) +
      line('M-190-80v-150h50a46 46 0 0 1 0 92h-50', WHITE, 36) +
      shape(
        'M-250 240v-110q0-36 40-44l90-16 90-120q20-26 56-26h110q36 0 54 28l66 118 40 12q30 10 30 42v116z',
        WHITE,
      ) +
      shape('M-70 70l64-88q10-14 28-14h28V70zM80-32h50q18 0 28 16l46 86H80z', '#9cc4ff') +
      dot(-120, 236, 60, DARK) +
      dot(200, 236, 60, DARK) +
      dot(-120, 236, 24, GREY) +
      dot(200, 236, 24, GREY),
  ],
  door: [
    168,
    box(-170, -300, 340, 600, DARK, 44) +
      box(-140, -262, 280, 380, '#8fd3c4', 20) +
      dot(0, -110, 66, SKIN) +
      shape('M-66-126a66 66 0 0 1 132 0c-40-26-92-26-132 0z', DARK) +
      shape('M-104 118c0-96 40-136 104-136s104 40 104 136z', ORANGE) +
      line('M-110-190v-34h34M110-190v-34H76M-110 40v34h34M110 40v34H76', WHITE, 12) +
      dot(0, 204, 44, '#3b4b6b') +
      tick(0, 208, 22),
  ],
  turnstile: [
    190,
    box(-320, -120, 150, 400, WHITE, 34) +
      box(170, -120, 150, 400, WHITE, 34) +
      box(-320, -120, 150, 70, DARK, 34) +
      box(170, -120, 150, 70, DARK, 34) +
      shape('M-170-20H-20v210q0 20-20 20h-130z', '#4fb3d9') +
      shape('M170-20H20v210q0 20 20 20h130z', '#4fb3d9') +
      line('M-276 70h54M-246 40l30 30-30 30', GREEN, 18) +
      line('M224 40l44 60M268 40l-44 60', RED, 18),
  ],
  recorder: [
    248,
    box(-320, -190, 640, 180, DARK, 26) +
      box(-320, 20, 640, 180, DARK, 26) +
      times(8, (i) => {
        // Four bays in a row, the first four in the upper unit and the rest in the lower one.
        // Index 5 gives column 1 and x -182, in the lower row at 50. The last column ends at x
        // 126, which leaves room for the lights at 180 and 240.
        const [x, y] = [-290 + (i % 4) * 108, i < 4 ? -160 : 50]
        // The handle is centred in its bay: 16 free, 60 wide, 16 free make the width of 92.
        return box(x, y, 92, 120, '#46526a', 12) + box(x + 16, y + 86, 60, 12, GREY, 6)
      }) +
      times(2, (i) => dot(180, -100 + i * 210, 18, GREEN) + dot(240, -100 + i * 210, 18, i ? YELLOW : BLUE)),
  ],
  barrier: [
    36,
    box(-300, -110, 170, 390, WHITE, 26) +
      box(-300, -110, 170, 80, ORANGE, 26) +
      box(-262, 40, 94, 94, DARK, 12) +
      line('M-236 88l22 22 36-40', GREEN, 14) +
      `<g transform="rotate(-16 -215 -70)">${box(-240, -100, 570, 56, WHITE, 28)}${times(4, (i) => shape(`M${-110 + i * 110}-100h56l-28 56h-56z`, RED))}</g>` +
      dot(-215, -70, 26, DARK) +
      shape('M10 280v-60q0-20 20-24l40-8 40-60q10-14 28-14h90q18 0 28 14l34 60 30 8q20 4 20 24v60z', BLUE) +
      shape('M110 186l26-44q4-6 12-6h26v50zM192 136h34q8 0 12 6l22 44h-68z', '#d8e8ff') +
      dot(90, 276, 34, DARK) +
      dot(270, 276, 34, DARK),
  ],
  intercom: [
    284,
    box(-310, -220, 620, 440, WHITE, 44) +
      box(-280, -190, 400, 380, '#6b5bb5', 24) +
      dot(-80, -50, 68, SKIN) +
      shape('M-148-60a68 68 0 0 1 136 0c-44-22-92-22-136 0z', DARK) +
      shape('M-200 190c0-96 46-150 120-150S40 94 40 190z', YELLOW) +
      dot(216, -110, 50, GREEN) +
      line('M194-110h44M216-132v44', WHITE, 14) +
      dot(216, 20, 50, BLUE) +
      times(3, (i) => box(176, 110 + i * 28, 80, 12, PALE, 6)),
  ],
  inverter: [
    48,
    dot(196, -190, 84, '#fff3c4') +
      dot(196, -190, 60, YELLOW) +
      shape('M-190-130h380l120 320h-620z', '#1f4f96') +
      line('M-63-130l-40 320M63-130l40 320M-226-36h452M-264 72h528', '#8fb8f0', 10) +
      line('M-190-130h380l120 320h-620z', WHITE, 18) +
      line('M-120 200v80M120 200v80', GREY, 26),
  ],
  switch: [
    200,
    box(-320, -150, 640, 200, DARK, 26) +
      times(6, (i) => {
        // Six ports, 84 apart and 60 wide. The last begins at 140 and ends at 200, clear of the
        // blue light around x 262.
        const x = -280 + i * 84
        // The cable comes after its port so that it lies on top, as if plugged in. Its length
        // depends on the index modulo 3, and the first three bend to the left, the others to the
        // right. Port 4 has x 56, so its cable starts at (86, -40), runs down to 150 and ends at
        // (136, 200). The colour index stays below 3, which is why the `!` holds.
        return (
          dot(x + 30, -112, 9, i === 4 ? YELLOW : GREEN) +
          box(x, -84, 60, 64, '#0d1b34', 8) +
          line(
            `M${x + 30}-40V${110 + (i % 3) * 40}q0 50 ${i < 3 ? -50 : 50} 50`,
            [BLUE, YELLOW, WHITE][i % 3]!,
            22,
          )
        )
      }) +
      dot(262, -60, 22, BLUE),
  ],
  fire: [
    10,
    box(-250, -300, 500, 60, PALE, 20) +
      shape('M-290-240h580l-30 110q-70 70-260 70t-260-70z', WHITE) +
      line('M-210-160h420', PALE, 16) +
      dot(0, -110, 16, RED) +
      `<g transform="translate(0 130)">${flame(1.5)}</g>`,
  ],
  fence: [
    140,
    times(4, (i) => shape(`M${-300 + i * 180} 270V-150l30-50 30 50v420z`, WHITE)) +
      times(4, (i) => line(`M-320 ${-90 + i * 96}h640`, '#36495e', 12)) +
      `<g transform="translate(0 40)">${dot(0, 0, 104, ORANGE)}${line('M-62 0h24l18-44 34 88 20-44h28', WHITE, 18)}</g>`,
  ],
  worksite: [
    222,
    box(-180, -300, 360, 600, DARK, 48) +
      box(-154, -262, 308, 524, '#bcd7f5', 20) +
      shape('M-154 90l90-90 80 70 60-50 78 80v162h-308z', '#5f8f7b') +
      dot(78, -170, 34, YELLOW) +
      box(-134, 120, 190, 30, BLUE, 6) +
      box(-134, 150, 190, 64, WHITE, 6) +
      line('M-116 172h150M-116 194h100', GREY, 8) +
      line('M-112-180v-40h40M112-40v40H72', WHITE, 12) +
      dot(104, 206, 30, WHITE),
  ],
  battery: [
    156,
    box(-210, -290, 420, 560, WHITE, 30) +
      box(-180, 270, 90, 24, DARK, 6) +
      box(90, 270, 90, 24, DARK, 6) +
      box(-170, -250, 340, 120, DARK, 16) +
      times(4, (i) => box(-146 + i * 76, -226, 62, 72, i < 3 ? GREEN : '#46526a', 8)) +
      `<g transform="translate(0 70) scale(1.5)">${bolt(YELLOW)}</g>`,
  ],
  hardhat: [
    206,
    `<g transform="translate(0 50) scale(1.3)">${helmet(YELLOW, '#f0a818')}</g>` +
      line('M-150 160q150 130 300 0', DARK, 22),
  ],
  ladder: [
    28,
    line('M-130 290L-50-290M130 290L50-290', WHITE, 40) +
      times(5, (i) => line(`M${-62 - i * 15} ${-190 + i * 104}h${124 + i * 30}`, WHITE, 28)) +
      line('M220-290v170q0 60-50 90', ORANGE, 20) +
      `<circle cx="160" cy="14" r="46" fill="none" stroke="${DARK}" stroke-width="20"/>`,
  ],
  talk: [
    344,
    shape('M-310-230h380q40 0 40 40v190q0 40-40 40h-210l-90 90v-90h-80q-40 0-40-40v-190q0-40 40-40z', WHITE) +
      line('M-240-130h240M-240-50h160', GREY, 24) +
      shape('M10 90h260q40 0 40 40v110q0 40-40 40h-20v60l-70-60H10q-40 0-40-40V130q0-40 40-40z', DARK) +
      line('M90 160v6M190 160v6M86 210q54 50 108 0', YELLOW, 20),
  ],
  certificate: [
    218,
    box(-310, -230, 620, 420, WHITE, 24) +
      line('M-274-194h548v348h-548z', '#c7d6ee', 8) +
      line('M-130-120h260', DARK, 30) +
      line('M-200-40h400M-200 20h230', PALE, 20) +
      shape('M80 110l-30 190 90-50 90 50-30-190z', RED) +
      dot(140, 90, 92, YELLOW) +
      dot(140, 90, 64, '#f0a818') +
      tick(140, 94, 30, WHITE),
  ],
  checklist: [
    176,
    box(-220, -260, 440, 550, WHITE, 30) +
      box(-100, -300, 200, 80, DARK, 24) +
      times(3, (i) => {
        // The middle of a row: -120, 10 and 140. Box, tick and line are all placed from it.
        const y = -120 + i * 130
        // The box starts at -170 and is 68 wide, so its centre is -136, the same x that the tick
        // gets. Move both together. The second line is shorter, so that the rows look like text.
        return (
          box(-170, y - 34, 68, 68, PALE, 14) +
          tick(-136, y, 24) +
          line(`M-60 ${y}h${i === 1 ? 150 : 220}`, GREY, 22)
        )
      }),
  ],
  calendar: [
    262,
    box(-280, -220, 560, 490, WHITE, 36) +
      shape('M-280-100v-84q0-36 36-36h488q36 0 36 36v84z', '#6b5bb5') +
      line('M-150-270v90M150-270v90', DARK, 30) +
      times(10, (i) =>
        box(
          -236 + (i % 5) * 98,
          -50 + (i > 4 ? 140 : 0),
          78,
          100,
          [1, 3, 5, 9].includes(i) ? GREEN : PALE,
          14,
        ),
      ),
  ],
  price: [
    150,
    box(-230, -290, 460, 580, WHITE, 24) +
      line('M-160-200h200M-160-120h320M-160-50h320M-160 20h320', PALE, 24) +
      dot(90, 170, 130, GREEN) +
      line('M40 90l50 70 50-70M90 160v90M44 176h92M44 216h92', WHITE, 20),
  ],
  fuses: [
    42,
    box(-260, -290, 520, 580, GREY, 28) +
      box(-224, -254, 448, 508, WHITE, 16) +
      times(
        4,
        (i) =>
          box(-190 + i * 100, -200, 80, 190, DARK, 12) +
          box(-168 + i * 100, i === 2 ? -90 : -170, 36, 60, i === 2 ? RED : GREEN, 8),
      ) +
      `<g transform="translate(0 130) scale(.9)">${shape('M0-110l130 220h-260z', YELLOW)}<g transform="translate(0 30) scale(.62)">${bolt(DARK)}</g></g>`,
  ],
  wiring: [
    196,
    times(4, (i) => line(`M-330 ${-150 + i * 100}H${-60}`, [RED, YELLOW, BLUE, WHITE][i]!, 36)) +
      box(-90, -230, 240, 460, DARK, 30) +
      times(4, (i) => dot(-30, -150 + i * 100, 26, GREY) + line(`M-44 ${-150 + i * 100}h28`, DARK, 8)) +
      line('M150-40h60q60 0 60 60v270', GREY, 60) +
      box(60, -180, 50, 360, '#46526a', 12),
  ],
} satisfies Record<string, [hue: number, drawing: string]>
/**
 * `satisfies` checks that an entry is a pair of hue and drawing but keeps the exact keys. With a
 * type annotation of `Record<string, …>` instead, this type would become plain `string`, and a
 * misspelt name would no longer be an error. A new entry in `SIGNS` extends the type by itself.
 */
export type Sign = keyof typeof SIGNS

/** A worker, from the helmet to the knees, around the middle of his face. */
export const worker = (jacket: string, helmet: string, brim: string) =>
  shape('M-170 310C-170 160-100 100 0 100s170 60 170 210v300h-340z', jacket) +
  line('M-150 210h300M-80 130v480M80 130v480', '#fde68a', 20) +
  dot(0, 0, 96, SKIN) +
  dot(-34, 6, 9, DARK) +
  dot(34, 6, 9, DARK) +
  line('M-26 44q26 22 52 0', '#9a4f3a', 8) +
  shape('M-124-32c0-90 56-134 124-134S124-122 124-32z', helmet) +
  box(-146, -42, 292, 24, brim, 12)

/**
 * How a picture shows its sign: the whole of it, a part from near by, with a worker at the site, or at night. So the
 * pictures of one post differ.
 */
export const VIEWS = ['whole', 'site', 'near', 'night'] as const
/**
 * Derived from the list, which needs its `as const` for that. A name added to `VIEWS` without a
 * branch in `signed` compiles, but is drawn like 'whole'.
 */
export type View = (typeof VIEWS)[number]

/** A sign on a ground in its own colour, 1500 by 900, for a picture that may be higher. */
export function signed(name: Sign, view: View = 'whole'): string {
  // The drawing is a finished string, built when the module was loaded, so a view can place and
  // scale it but not recolour it. The hue is in degrees and affects the ground alone.
  const [hue, drawing] = SIGNS[name]
  // With the hue 212 of `camera`, `tone(42, 70)` is `hsl(212 42% 70%)`.
  const tone = (strength: number, light: number) => `hsl(${hue} ${strength}% ${light}%)`
  // The ground runs from y -300 to 1200, which is 300 more than the 900 of the picture at the top
  // and at the bottom, so that a higher crop shows no empty strips. The circle in the middle is 6
  // points stronger and 8 points lighter, so `strength` and `light` need to leave that much below
  // 100.
  const ground = (strength: number, light: number) =>
    box(0, -300, 1500, 1500, tone(strength, light)) + dot(750, 450, 560, tone(strength + 6, light + 8))
  // SVG applies the scale to the drawing first and the shift afterwards, so `x` and `y` are where
  // the sign's origin lands in the picture. In the opposite order the shift would be scaled too.
  const placed = (x: number, y: number, scale: number) =>
    `<g transform="translate(${x} ${y}) scale(${scale})">${drawing}</g>`
  // At 2.1 the space of a sign grows to 693 on both sides and 630 up and down. Around (620, 500)
  // that is more than the height of 900, so the picture shows a part of it.
  if (view === 'near') return ground(40, 74) + placed(620, 500, 2.1)
  // Night uses fixed blues instead of the hue, so signs can't be told apart by their ground here.
  if (view === 'night')
    return box(0, -300, 1500, 1500, '#16213a') + dot(750, 450, 480, '#34497c') + placed(750, 450, 1.1)
  // The sign's space ends at y 715, above the floor that begins at 760, and at x 883.5, left of
  // the worker, whose jacket begins at 910. A larger scale would make them overlap. The worker
  // reaches down to 1030, so the lower edge at 900 cuts him off, and a higher picture shows more
  // of him.
  if (view === 'site')
    return (
      box(0, -300, 1500, 1500, tone(30, 86)) +
      box(0, 760, 1500, 500, tone(18, 62)) +
      placed(570, 430, 0.95) +
      `<g transform="translate(1080 420)">${worker(ORANGE, YELLOW, '#eab308')}</g>`
    )
  // Centred, the sign's space covers about 380 to 1120 across and 114 to 786 down, so it is
  // complete even without the extra height.
  return ground(42, 70) + placed(750, 450, 1.12)
}

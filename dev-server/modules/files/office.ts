/*
 * Builds presentations, Visio drawings and DXF floor plans in memory from short texts and returns
 * their bytes; storing them is left to the caller. The first two are zip packages of XML parts: a
 * list declares the content type of the main parts, and relation parts link them, starting from
 * `_rels/.rels`. Relation ids follow from the position in the list, so the order of a list must
 * match the `rId` numbers written in the XML that uses it. The floor plan is plain text without a
 * package.
 */
import { strToU8, zipSync } from 'fflate'
import type { Sheet } from './drawings'
import { escaped } from '../../html'

/** Minimal files for presentations, diagrams and building plans, which their programs can open. */

const XML = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>'
const PACKAGE = 'http://schemas.openxmlformats.org/package/2006'
const OFFICE = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
/**
 * Prefix of the relation types in a diagram, including the one from the package's root to its
 * document. Presentations use `OFFICE` there.
 */
const VISIO = 'http://schemas.microsoft.com/visio/2010/relationships'

/**
 * Appends `+xml` to each type, so callers pass it without that ending. The paths start with a
 * slash here, unlike the names of the zip entries.
 */
const types = (parts: [path: string, type: string][]) =>
  `${XML}<Types xmlns="${PACKAGE}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Default Extension="xml" ContentType="application/xml"/>${parts.map(([path, type]) => `<Override PartName="${path}" ContentType="${type}+xml"/>`).join('')}</Types>`

/** The relations between the parts of the package. */
const relations = (to: [type: string, target: string][]) =>
  `${XML}<Relationships xmlns="${PACKAGE}/relationships">${to.map(([type, target], index) => `<Relationship Id="rId${index + 1}" Type="${type}" Target="${target}"/>`).join('')}</Relationships>`

const zipped = (files: Record<string, string>) =>
  zipSync(Object.fromEntries(Object.entries(files).map(([name, text]) => [name, strToU8(text)])))

const SPACES = `xmlns:a="http://schemas.openxmlformats.org/drawingml/2006/main" xmlns:r="${OFFICE}" xmlns:p="http://schemas.openxmlformats.org/presentationml/2006/main"`
/**
 * The root group of a slide's shapes has the id 1, so the boxes on a slide start at 2.
 */
const GROUP = '<p:nvGrpSpPr><p:cNvPr id="1" name=""/><p:cNvGrpSpPr/><p:nvPr/></p:nvGrpSpPr><p:grpSpPr/>'

/**
 * Positions are in EMU, 12700 to a point, but `size` is in hundredths of a point: 3600 is 36 pt.
 * Each line becomes a paragraph of its own, escaped because it is put into XML.
 */
const box = (id: number, top: number, height: number, size: number, lines: string[]) =>
  `<p:sp><p:nvSpPr><p:cNvPr id="${id}" name="文本${id}"/><p:cNvSpPr txBox="1"/><p:nvPr/></p:nvSpPr><p:spPr><a:xfrm><a:off x="600000" y="${top}"/><a:ext cx="11000000" cy="${height}"/></a:xfrm><a:prstGeom prst="rect"><a:avLst/></a:prstGeom></p:spPr><p:txBody><a:bodyPr wrap="square"/><a:lstStyle/>${lines.map((line) => `<a:p><a:r><a:rPr lang="zh-CN" sz="${size}"/><a:t>${escaped(line)}</a:t></a:r></a:p>`).join('')}</p:txBody></p:sp>`

/**
 * `phClr` stands for the colour of the shape that uses the style. The theme repeats this fill
 * because its style lists need at least three entries.
 */
const FILL = '<a:solidFill><a:schemeClr val="phClr"/></a:solidFill>'
const FONT = '<a:latin typeface="Arial"/><a:ea typeface=""/><a:cs typeface=""/>'
/**
 * The order matters: the theme makes the odd ones among the first four white, which are `lt1` and
 * `lt2`, and `slides` takes those from the fifth on for the master's colour map.
 */
const COLOURS = 'dk1 lt1 dk2 lt2 accent1 accent2 accent3 accent4 accent5 accent6 hlink folHlink'.split(' ')
const THEME = `${XML}<a:theme xmlns:a="http://schemas.openxmlformats.org/drawingml/2006/main" name="澜图"><a:themeElements><a:clrScheme name="澜图">${COLOURS.map((name, index) => `<a:${name}><a:srgbClr val="${index % 2 && index < 4 ? 'FFFFFF' : '1764CB'}"/></a:${name}>`).join('')}</a:clrScheme><a:fontScheme name="澜图"><a:majorFont>${FONT}</a:majorFont><a:minorFont>${FONT}</a:minorFont></a:fontScheme><a:fmtScheme name="澜图"><a:fillStyleLst>${FILL.repeat(3)}</a:fillStyleLst><a:lnStyleLst>${`<a:ln>${FILL}</a:ln>`.repeat(3)}</a:lnStyleLst><a:effectStyleLst>${'<a:effectStyle><a:effectLst/></a:effectStyle>'.repeat(3)}</a:effectStyleLst><a:bgFillStyleLst>${FILL.repeat(3)}</a:bgFillStyleLst></a:fmtScheme></a:themeElements></a:theme>`

/**
 * Makes one slide per sheet. They share a single empty layout, master and theme, so all visible
 * content is in the slides' own boxes.
 */
export function slides(sheets: Sheet[]): Uint8Array {
  const kind = 'application/vnd.openxmlformats-officedocument.presentationml'
  const tree = (content = '') => `<p:cSld><p:spTree>${GROUP}${content}</p:spTree></p:cSld>`
  // The title's box ends at 1400000 and the text's runs from 1600000 to 6200000, which keeps both
  // within the slide's height of 6858000.
  const pages = sheets.map(({ title, text }, index) => [
    `ppt/slides/slide${index + 1}.xml`,
    `${XML}<p:sld ${SPACES}>${tree(box(2, 500000, 900000, 3600, [title]) + box(3, 1600000, 4600000, 2000, text))}</p:sld>`,
  ])
  // The relations of a part must be in a `_rels` folder beside it: `ppt/slides/slide1.xml` gets
  // `ppt/slides/_rels/slide1.xml.rels`. Targets are relative to the part's folder, hence the
  // `../`.
  const links = pages.map(([name]) => [
    name!.replace('slides/', 'slides/_rels/') + '.rels',
    relations([[`${OFFICE}/slideLayout`, '../slideLayouts/slideLayout1.xml']]),
  ])
  const map = COLOURS.slice(4)
    .map((name) => `${name}="${name}"`)
    .join(' ')
  // The master comes first in the presentation's relations, so it is `rId1` and the slides start
  // at `rId2`. Slide ids must be at least 256: the third slide has the id 258 and `rId4`.
  return zipped({
    '[Content_Types].xml': types([
      ['/ppt/presentation.xml', `${kind}.presentation.main`],
      ['/ppt/slideMasters/slideMaster1.xml', `${kind}.slideMaster`],
      ['/ppt/slideLayouts/slideLayout1.xml', `${kind}.slideLayout`],
      ['/ppt/theme/theme1.xml', 'application/vnd.openxmlformats-officedocument.theme'],
      ...pages.map(([name]): [string, string] => [`/${name}`, `${kind}.slide`]),
    ]),
    '_rels/.rels': relations([[`${OFFICE}/officeDocument`, 'ppt/presentation.xml']]),
    'ppt/presentation.xml': `${XML}<p:presentation ${SPACES}><p:sldMasterIdLst><p:sldMasterId id="2147483648" r:id="rId1"/></p:sldMasterIdLst><p:sldIdLst>${pages.map((_, index) => `<p:sldId id="${256 + index}" r:id="rId${index + 2}"/>`).join('')}</p:sldIdLst><p:sldSz cx="12192000" cy="6858000"/><p:notesSz cx="6858000" cy="9144000"/></p:presentation>`,
    'ppt/_rels/presentation.xml.rels': relations([
      [`${OFFICE}/slideMaster`, 'slideMasters/slideMaster1.xml'],
      ...pages.map(([name]): [string, string] => [`${OFFICE}/slide`, name!.replace('ppt/', '')]),
    ]),
    'ppt/slideMasters/slideMaster1.xml': `${XML}<p:sldMaster ${SPACES}>${tree()}<p:clrMap bg1="lt1" tx1="dk1" bg2="lt2" tx2="dk2" ${map}/><p:sldLayoutIdLst><p:sldLayoutId id="2147483649" r:id="rId1"/></p:sldLayoutIdLst></p:sldMaster>`,
    'ppt/slideMasters/_rels/slideMaster1.xml.rels': relations([
      [`${OFFICE}/slideLayout`, '../slideLayouts/slideLayout1.xml'],
      [`${OFFICE}/theme`, '../theme/theme1.xml'],
    ]),
    'ppt/slideLayouts/slideLayout1.xml': `${XML}<p:sldLayout ${SPACES}>${tree()}</p:sldLayout>`,
    'ppt/slideLayouts/_rels/slideLayout1.xml.rels': relations([
      [`${OFFICE}/slideMaster`, '../slideMasters/slideMaster1.xml'],
    ]),
    'ppt/theme/theme1.xml': THEME,
    ...Object.fromEntries([...pages, ...links]),
  })
}

/** A flow chart, from top to bottom. */
export function diagram(steps: string[]): Uint8Array {
  const space = 'xmlns="http://schemas.microsoft.com/office/visio/2012/main"'
  const cell = (name: string, value: number) => `<Cell N="${name}" V="${value}"/>`
  // Lengths are in inches and y grows upwards, so each step is placed 1.4 lower than the one
  // before: 10, 8.6, 7.2. With a height of 0.9, that leaves a gap of 0.5. The outline's corners
  // repeat the width and height, so change them together.
  const shape = (text: string, index: number) =>
    `<Shape ID="${index + 1}" Type="Shape">${cell('PinX', 4)}${cell('PinY', 10 - index * 1.4)}${cell('Width', 5)}${cell('Height', 0.9)}<Section N="Geometry" IX="0">${[
      'MoveTo 0 0',
      'LineTo 5 0',
      'LineTo 5 0.9',
      'LineTo 0 0.9',
      'LineTo 0 0',
    ]
      .map((line, row) => {
        const [type, x, y] = line.split(' ')
        return `<Row T="${type}" IX="${row + 1}">${cell('X', Number(x))}${cell('Y', Number(y))}</Row>`
      })
      .join('')}</Section><Text>${escaped(text)}</Text></Shape>`
  // A reader follows the relations from the root to the document, the list of pages and the page.
  // Each of these lists has one entry, so the page is `rId1`.
  return zipped({
    '[Content_Types].xml': types([
      ['/visio/document.xml', 'application/vnd.ms-visio.drawing.main'],
      ['/visio/pages/pages.xml', 'application/vnd.ms-visio.pages'],
      ['/visio/pages/page1.xml', 'application/vnd.ms-visio.page'],
    ]),
    '_rels/.rels': relations([[`${VISIO}/document`, 'visio/document.xml']]),
    'visio/document.xml': `${XML}<VisioDocument ${space}/>`,
    'visio/_rels/document.xml.rels': relations([[`${VISIO}/pages`, 'pages/pages.xml']]),
    'visio/pages/pages.xml': `${XML}<Pages ${space} xmlns:r="${OFFICE}"><Page ID="0" Name="流程"><PageSheet>${cell('PageWidth', 8.27)}${cell('PageHeight', 11.69)}</PageSheet><Rel r:id="rId1"/></Page></Pages>`,
    'visio/pages/_rels/pages.xml.rels': relations([[`${VISIO}/page`, 'page1.xml']]),
    'visio/pages/page1.xml': `${XML}<PageContents ${space}><Shapes>${steps.map(shape).join('')}</Shapes></PageContents>`,
  })
}

/** A floor plan: rectangles with their names. */
export function plan(names: string[]): Uint8Array {
  // DXF consists of pairs of lines, a group code and its value: 0 starts an entity, 8 is its
  // layer, 10 and 20 are the start point, 11 and 21 the end.
  const line = (x1: number, y1: number, x2: number, y2: number) => [
    '0',
    'LINE',
    '8',
    '0',
    '10',
    x1,
    '20',
    y1,
    '11',
    x2,
    '21',
    y2,
  ]
  // Four lines form the rectangle, then a text of height 24 (code 40) holds the name (code 1). A
  // name must stay on one line, or the pairs after it would shift.
  const parts = names.flatMap((name, index) => {
    // Rectangles are 100 high and stacked upwards every 150: the third goes from 300 to 400.
    const [left, right, low, high] = [0, 400, index * 150, index * 150 + 100]
    return [
      ...line(left, low, right, low),
      ...line(right, low, right, high),
      ...line(right, high, left, high),
      ...line(left, high, left, low),
      '0',
      'TEXT',
      '8',
      '0',
      '10',
      20,
      '20',
      low + 40,
      '40',
      24,
      '1',
      name,
    ]
  })
  // The empty last item ends the `EOF` line with a line break. Without names, the section is just
  // empty.
  return strToU8(['0', 'SECTION', '2', 'ENTITIES', ...parts, '0', 'ENDSEC', '0', 'EOF', ''].join('\n'))
}

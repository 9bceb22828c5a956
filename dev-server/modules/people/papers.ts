/*
 * Draws sample identity cards and certificates as SVG text. The drawing helpers return bare groups
 * of 1500 by 900, and the frame around them comes last: for seeded people svg() turns a group into
 * a document of its own, while samplePaper() lays the same kind of group on a larger table top.
 * The front side takes the birthday and the colour of the portrait from the id number, so it
 * relies on the 18-character layout that idCardOf builds.
 */
import type { Recipe } from '../files/made'
import { escaped } from '../../html'

/** Sample documents, for seeds and for the simulated camera. Each is marked as a sample. */

const FONT = 'font-family="Noto Sans CJK SC, PingFang SC, Microsoft YaHei, sans-serif"'

/** A valid id number that belongs to nobody, since no real one has the sequence number 000. */
export function idCardOf(birthday: string): string {
  // 6 digits of region, 8 of birthday and 3 of sequence make the 17 that the weights below expect.
  // The birthday has to come as "yyyy-MM-dd" with its zeros, or the digits and weights no longer
  // line up.
  const digits = '320500' + birthday.replaceAll('-', '') + '000'
  const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]
  // For 1992-03-15 the weighted sum is 197, and 197 % 11 is 10, which picks the last character,
  // "2". A remainder of 2 gives "X", so the result has to stay a string.
  const sum = weights.reduce((all, weight, index) => all + weight * Number(digits[index]), 0)
  return digits + '10X98765432'[sum % 11]
}

/** The person on the sample documents. */
export const SAMPLE = {
  name: '样例',
  idCard: idCardOf('1992-03-15'),
  code: 'T320500199203150007',
  until: '2029-06-30',
}

const face = (hue: number) => `<g transform="translate(1180 400)">
  <rect x="-180" y="-230" width="360" height="460" rx="8" fill="hsl(${hue} 40% 88%)"/>
  <path d="M-180 230c0-120 70-160 180-160s180 40 180 160z" fill="hsl(${hue} 42% 38%)"/>
  <ellipse cy="-50" rx="92" ry="112" fill="#f0c4a2"/>
  <path d="M-100-44c-16-120 50-148 102-144 66-2 112 40 98 144-12-48-40-70-94-72-54 2-92 22-106 72z" fill="#2b2118"/></g>`

/**
 * Row number `at` sits at top + at * step: with 190 and 140 the rows are at 190, 330 and 470. The
 * text is escaped but the label isn't, so labels have to be fixed markup-free words.
 */
const lines = (rows: [label: string, text: string][], top: number, step: number) =>
  rows
    .map(
      ([label, text], at) =>
        `<text x="110" y="${top + at * step}" font-size="38" fill="#4a7fb0">${label}</text><text x="260" y="${top + at * step}" font-size="46" fill="#1d2129">${escaped(text)}</text>`,
    )
    .join('')

const card = (content: string, ground: string) =>
  `<g ${FONT}><rect width="1500" height="900" fill="#fff"/><rect width="1500" height="900" rx="52" fill="${ground}"/>
  <path d="M0 620q380-150 750 0t750 0v228a52 52 0 0 1-52 52H52a52 52 0 0 1-52-52z" fill="#fff" opacity=".38"/>
  <text x="750" y="560" font-size="260" font-weight="700" fill="#000" opacity=".05" text-anchor="middle">样例</text>${content}</g>`

export interface Named {
  name: string
  idCard: string
}

/**
 * The unary plus drops leading zeros, so "03" is shown as 3. The hue comes from the short
 * birthday: 920315 % 360 is 155, so one person keeps the same colours in every drawing.
 */
const front = ({ name, idCard }: Named) =>
  card(
    lines(
      [
        ['姓名', name],
        ['出生', `${idCard.slice(6, 10)} 年 ${+idCard.slice(10, 12)} 月 ${+idCard.slice(12, 14)} 日`],
        ['住址', '江苏省苏州市云栖路 1 号'],
      ],
      190,
      140,
    ) +
      face(Number(idCard.slice(8, 14)) % 360) +
      `<text x="110" y="780" font-size="38" fill="#4a7fb0">公民身份号码</text><text x="420" y="782" font-size="56" letter-spacing="6">${idCard}</text>`,
    '#dcebf5',
  )

const back = () =>
  card(
    `<circle cx="270" cy="250" r="130" fill="#cf3a35"/><circle cx="270" cy="250" r="104" fill="none" stroke="#f5c451" stroke-width="12"/>
    <text x="900" y="230" font-size="66" text-anchor="middle" letter-spacing="14">样例证件</text>
    <text x="900" y="350" font-size="96" font-weight="700" text-anchor="middle" letter-spacing="26">居民身份证</text>` +
      lines(
        [
          ['签发', '苏州市样例机关'],
          ['有效', '2018.05.20 - 2038.05.20'],
        ],
        680,
        100,
      ),
    '#e6eee2',
  )

/**
 * The third row lies at 330 + 2 * 140 = 610. Its label of four characters at size 38 reaches about
 * x = 262, past the usual 260, so its value moves to 330. Both replacements look for exact text
 * from lines() and face(); if a coordinate changes there, they silently do nothing. An empty
 * `until` is shown as 长期.
 */
const certificate = (type: string, { name, code, until }: { name: string; code: string; until: string }) =>
  card(
    `<text x="750" y="140" font-size="70" font-weight="700" text-anchor="middle" letter-spacing="10">${escaped(type)}</text>` +
      lines(
        [
          ['证号', code],
          ['姓名', name],
          ['有效期至', until || '长期'],
        ],
        330,
        140,
      ).replace('x="260" y="610"', 'x="330" y="610"') +
      face(28).replace('translate(1180 400)', 'translate(1240 470) scale(.8)'),
    '#f6ead4',
  )

const svg = (content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="1500" height="900" viewBox="0 0 1500 900">${content}</svg>`

/** The documents of seeded people. */
export const idFront = (person: Named): Recipe => ({ svg: svg(front(person)) })
export const idBack = (): Recipe => ({ svg: svg(back()) })
export const certificateOf = (type: string, held: Parameters<typeof certificate>[1]): Recipe => ({
  svg: svg(certificate(type, held)),
})

/** The documents that the simulated camera can see, lying on a table. */
const SAMPLES: Record<string, () => string> = {
  idFront: () => front(SAMPLE),
  idBack: back,
  electrician: () => certificate('低压电工作业证', SAMPLE),
  heights: () => certificate('高处作业证', SAMPLE),
}

/**
 * Object.hasOwn keeps inherited names such as "toString" from being taken for a sample; they give
 * undefined like other unknown names. At scale 2.1 the card measures 3150 by 1890, which leaves
 * table visible on each side of the 4000 by 3000 picture.
 */
export const samplePaper = (name: string): string | undefined =>
  Object.hasOwn(SAMPLES, name)
    ? `<svg xmlns="http://www.w3.org/2000/svg" width="4000" height="3000" viewBox="0 0 4000 3000">
    <rect width="4000" height="3000" fill="#7c6a58"/><path d="M0 900h4000M0 1900h4000" stroke="#6d5c4c" stroke-width="14"/>
    <g transform="translate(420 620) rotate(-1.5) scale(2.1)">${SAMPLES[name]!()}</g></svg>`
    : undefined

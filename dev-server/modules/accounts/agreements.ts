/*
 * Answers the requests for agreements and for the history of the privacy policy, all of them also
 * without a login. The texts are kept as structured data and become HTML only when requested.
 * Earlier versions have no text of their own: they show the present policy under their own version
 * and date.
 */
import {
  getAgreementCon,
  getHistoryDetail,
  privacyGetHistoryList,
  privacyPolicyNotice,
} from '../../../src/api/accounts'
import { on } from '../../on'
import { thumbnailOf } from '../files'
import { drawnOnce } from './pictures'
import { TEXTS, type Text } from './texts'
import { escaped } from '../../html'

/**
 * Escaping comes first, since it would otherwise destroy the tags that are added for bold text.
 * The match is the shortest possible, so two bold parts in a paragraph stay separate.
 */
const paragraph = (text: string) => `<p>${escaped(text).replace(/\*\*(.+?)\*\*/g, '<strong>$1</strong>')}</p>`

/**
 * The first row becomes the head of the table, so there has to be at least one.
 */
const table = ([head, ...rows]: string[][]) =>
  `<table><thead><tr>${head!.map((cell) => `<th>${escaped(cell)}</th>`).join('')}</tr></thead><tbody>${rows
    .map((row) => `<tr>${row.map((cell) => `<td>${escaped(cell)}</td>`).join('')}</tr>`)
    .join('')}</tbody></table>`

/** Converts a text to the HTML of the maker's editor. */
function html({ title, underTitle, dates, intro, sections }: Text): string {
  // Only the first full-width space in the dates becomes a line break. Absent parts yield empty
  // strings, which leave blank lines in the HTML.
  return [
    underTitle ? '' : `<h1 style="text-align:center">${escaped(title)}</h1>`,
    `<p style="text-align:center;color:#5f6a79">${escaped(dates).replace('　', '<br>')}</p>`,
    ...intro.map(paragraph),
    ...sections.flatMap(({ heading, text = [], rows, picture }) => [
      `<h2>${escaped(heading)}</h2>`,
      ...text.map(paragraph),
      rows ? table(rows) : '',
      picture
        ? `<p><IMG SRC="${thumbnailOf(drawnOnce(picture.title!, picture))}?w=1200&mode=3" alt="${picture.title}" width="1200"></p>`
        : '',
    ]),
  ].join('\n')
}

/** The default type is that of the community's terms. */
const COMMUNITY = '13'

on(
  getAgreementCon,
  ({ data }) => {
    const type = String(data.contentType ?? '') || COMMUNITY
    // Looks at own keys only, so that a type such as "constructor" finds nothing and gets an empty
    // list.
    const text = Object.hasOwn(TEXTS, type) ? TEXTS[type] : undefined
    return text ? [{ contentType: Number(type), title: text.title, content: html(text) }] : []
  },
  { visitors: true },
)

/** Earlier versions of the privacy policy, newest first. */
const EARLIER = [
  { id: '203', version: 'V3.1', effectiveDate: '2026-03-01' },
  { id: '202', version: 'V3.0', effectiveDate: '2025-06-15' },
  { id: '201', version: 'V2.4', effectiveDate: '2024-09-01' },
].map((one) => ({ ...one, contentTypeName: `澜图维途隐私政策 ${one.version}` }))

on(privacyGetHistoryList, () => EARLIER, { visitors: true })

on(
  getHistoryDetail,
  ({ data }) => {
    const version = EARLIER.find(({ id }) => id === String(data.id))
    if (!version) return null
    const dates = `版本 ${version.version}　生效日期：${version.effectiveDate}`
    // The later property wins, so the date line replaces that of the present policy.
    return { content: html({ ...TEXTS['2']!, dates }) }
  },
  { visitors: true },
)

on(
  privacyPolicyNotice,
  () => [
    {
      id: '301',
      title: '隐私政策更新提示',
      content:
        '新版隐私政策补充了视频会议与电子验收单的说明，并细化了您查询、导出和删除个人信息的方式。继续使用维途即表示您已知悉；如不同意，可以在本页撤回授权。',
      publishTime: '2026-10-08',
    },
  ],
  { visitors: true },
)

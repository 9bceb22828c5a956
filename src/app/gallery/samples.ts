/**
 * Supplies made-up content: drawings as data URLs, which need no server, and an HTML article that
 * embeds the first one. The SVG must be encoded, since the `#` of a colour would otherwise end the
 * URL's data.
 */
const drawing = (color: string, text: string) =>
  'data:image/svg+xml,' +
  encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="800" height="600"><rect width="800" height="600" fill="${color}"/><text x="50%" y="54%" fill="#fff" font-size="90" text-anchor="middle">${text}</text></svg>`,
  )

export const pictures = [
  { url: drawing('#33566b', '配电箱') },
  { url: drawing('#7a5c3e', '机柜') },
  { url: drawing('#4a6b46', '铭牌') },
  { url: drawing('#5d4a77', '全景') },
]

export const article = `<h2>高处作业注意事项</h2><p>雨天、六级以上大风天气<strong>停止</strong>登高作业。</p>
<ul><li>系好安全带</li><li>两人同行</li></ul><img src="${pictures[0]!.url}"><b onclick="alert(1)"></b>
<table><tr><th>等级</th><th>高度</th><th>要求</th></tr><tr><td>一级</td><td>2–5 米</td><td>持证、监护</td></tr></table>`

import { escaped } from '../../html'
interface Page {
  title: string
  /** As HTML. */
  body?: string
  /** Runs after the page was loaded; `tell({ type: … })` sends a message to the app. */
  script?: string
  /** Buttons that send messages to the app. They are for developers, so they are folded away. */
  messages?: [title: string, message: object][]
}

const STYLE = `
html{color-scheme:only light}*{box-sizing:border-box}body{margin:0;padding:16px;font:16px/1.55 "Noto Sans CJK SC","PingFang SC",system-ui,sans-serif;color:#1d2129;background:#eceef2}
section{background:#fff;border-radius:10px;padding:14px 16px;margin-bottom:12px}h1{font-size:19px;margin:0 0 8px}h2{font-size:16px;margin:0 0 4px}
summary{padding:12px 0;color:#667180;font-size:14px}p{margin:0 0 8px;color:#4e5969}small{color:#667180}a{color:#1b6ddb;text-decoration:none}
button{font:inherit;min-height:44px;padding:0 16px;border:0;border-radius:8px;background:#1b6ddb;color:#fff}button:disabled{opacity:.5}
button.wide{width:100%}nav{display:flex;flex-wrap:wrap;gap:8px}nav button{background:#e8f2fe;color:#1b6ddb;font-size:14px}`

/**
 * Creates a web page for the app. It sends messages to the app, and the app calls functions of its window, such as
 * `onAppMessage`.
 */
export const webPage = ({ title, body = '', script = '', messages = [] }: Page): string => {
  const buttons = messages.map(
    ([name, message]) =>
      `<button data-message="${escaped(JSON.stringify(message))}">${escaped(name)}</button>`,
  )
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escaped(title)}</title><link rel="icon" href="data:,"><style>${STYLE}</style>${body}
${buttons.length ? `<details><summary>与应用通信</summary><nav>${buttons.join('')}</nav></details>` : ''}
<script type="module">
const app = parent === window ? undefined : parent
window.goBack = () => history.back()
const tell = (...messages) => app?.postMessage({ data: messages }, '*')
addEventListener('message', ({ source, data }) => source === app && window[data?.call]?.(...data.args))
addEventListener('click', ({ target }) => target.dataset?.message && tell(JSON.parse(target.dataset.message)))
app?.postMessage({ title: document.title }, '*')
${script}
</script></html>`
}

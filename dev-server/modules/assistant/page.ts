/**
 * Provides the look and the browser script of the assistant's page. The script builds the page
 * itself. On "ai" it greets the user, then goOn() restores a stored conversation; failing that, a
 * question from the URL is asked. Any other page shows a single answer by its id. "said" collects
 * answer ids and picture URLs in order and goes along with every question, so that the server can
 * keep the conversation when the token has expired. Requests to the app go through tell(), and
 * upload progress returns through window.onAppMessage, where "shown" maps each pending picture to
 * its placeholder.
 */
export const STYLE = `
body{padding:0;display:flex;flex-direction:column;height:100vh;background:#f0f4fa}
header{flex:none;display:flex;align-items:center;height:44px;background:#fff;border-bottom:1px solid #dcdfe5}
header b:first-child{padding:0}header button{width:44px;padding:0;background:none;color:#1d2129;font-size:26px;line-height:1}
header b{flex:1;overflow:hidden;padding-right:44px;text-align:center;text-overflow:ellipsis;white-space:nowrap}
main{flex:1;overflow-y:auto;padding:16px}
.mine{margin:0 0 12px 48px;display:grid;justify-items:end;gap:6px}.mine span{padding:10px 14px;border-radius:14px 14px 2px 14px;background:#1764cb;color:#fff;white-space:pre-wrap;overflow-wrap:anywhere}
.mine img{width:120px;height:120px;object-fit:cover;border-radius:10px;background:#dfe3e8}
.theirs{margin:0 24px 16px 0;padding:12px 14px;border-radius:2px 14px 14px 14px;background:#fff}.theirs p:last-of-type{margin-bottom:0}
.source{display:block;margin-top:8px;padding-top:8px;border-top:1px solid #dcdfe5;color:#5f6a79;font-size:14px}
.acts{display:flex;flex-wrap:wrap;gap:0 4px;margin:6px -10px -8px}.acts button{min-height:44px;padding:0 10px;background:none;color:#1764cb;font-size:14px}
.hot{display:flex;flex-wrap:wrap;gap:8px;margin-bottom:16px}.hot button{min-height:44px;border-radius:22px;background:#fff;color:#1d2129;font-size:15px}
footer{flex:none;display:flex;gap:8px;align-items:center;padding:8px 12px;background:#fff;border-top:1px solid #dcdfe5}
footer input{flex:1;min-width:0;height:44px;padding:0 14px;border:0;border-radius:22px;background:#f0f2f5;font:inherit}
footer .picture{width:44px;padding:0;background:none;color:#4e5969;font-size:24px}`

/** The URL has the token behind the "#", which isn't sent to the server, so the script adds it to its requests. */
export const SCRIPT = `
const [page, query] = location.hash.slice(2).split('?')
const asked = new URLSearchParams(query)
const token = asked.get('token') ?? ''
const add = (place, tag, text = '', look = '') => Object.assign(place.appendChild(document.createElement(tag)), { textContent: text, className: look })
const act = (place, title, message) => add(place, 'button', title).onclick = () => tell(message)

const header = add(document.body, 'header')
header.style.cssText = 'box-sizing:content-box;padding-top:' + (parseInt(asked.get('statusBarHeight')) || 0) + 'px'
if (app && !asked.get('hideBack')) Object.assign(add(header, 'button', '‹'), { ariaLabel: '返回', onclick: () => tell({ action: 'goBack' }) })
add(header, 'b', ['晓问', asked.get('navbarTitle')].filter((one, place, all) => one && all.indexOf(one) === place).join(' · '))
const list = add(document.body, 'main')
const last = () => list.scrollTo({ top: list.scrollHeight, behavior: 'smooth' })

function show({ id, content, source, files = [] }) {
  const card = add(list, 'div', '', 'theirs')
  const text = add(card, 'div')
  text.innerHTML = content
  if (source) add(card, 'span', '来源：' + source.title, 'source')
  const more = add(card, 'div', '', 'acts')
  for (const { name, code } of files) {
    act(more, '查看 ' + name, { action: 'filePreview', fileName: name, fileUrl: code })
    act(more, '下载', { action: 'fileDownload', fileName: name, fileUrl: code })
  }
  if (!app || !id) return
  if (source?.article) act(more, '查看原文', { action: 'jumpToArticleDetail', content: source.article })
  act(more, '复制', { action: 'copyText', content: text.innerText.trim() })
  act(more, '转发给同事', { action: 'IM', content: text.innerText.trim(), messageId: id })
  act(more, '微信好友', { action: 'wechat', content, messageId: id })
  act(more, '朋友圈', { action: 'friendcircle', content, messageId: id })
}

// After a new login the app loads the page again. The server then answers what was on it, and which questions are still
// open.
const said = []
function mine({ question, picture }) {
  const place = add(list, 'div', '', 'mine')
  if (question) add(place, 'span', question)
  else place.append(Object.assign(new Image(), { src: picture, alt: '图片' }))
}
function say(answer) {
  if (answer.id) said.push(answer.id)
  show(answer)
}
async function goOn() {
  const reply = await fetch('/appraisal/talk', { headers: { token } }).catch(() => undefined)
  if (reply?.status !== 200) return false
  const talk = await reply.json()
  for (const one of talk.said) {
    if (one.question || one.picture) mine(one)
    if (one.picture) said.push(one.picture)
    else say(one)
  }
  for (const given of talk.open) {
    if (given.question) mine(given)
    ask(given)
  }
  return true
}

async function ask(given) {
  const waits = add(list, 'div', '正在查找…', 'theirs')
  last()
  const reply = await fetch('/appraisal/ask', { method: 'POST', headers: { token }, body: JSON.stringify({ ...given, said }) }).catch(() => undefined)
  if (reply?.status === 401) return tell({ type: 'tokenInvalid' })
  waits.remove()
  if (reply?.ok) say(await reply.json())
  else add(add(list, 'div', '没有得到回答，请检查网络。', 'theirs'), 'button', '重试').onclick = ({ target }) => (target.parentNode.remove(), ask(given))
  last()
}

if (page !== 'ai') {
  const reply = await fetch('/appraisal/answer/' + encodeURIComponent(asked.get('messageId')))
  const answer = await reply.json()
  if (answer.question) add(add(list, 'div', '', 'mine'), 'span', answer.question)
  show(reply.ok ? answer : { content: '<p>' + answer.message + '</p>' })
} else {
  show({ content: '<p>您好，我是晓问。关于签到、验收、返修、结算，都可以问我。</p>' })
  const hot = add(list, 'div', '', 'hot')
  const put = (question) => {
    if (!question.trim()) return
    hot.remove()
    mine({ question })
    ask({ question })
  }
  for (const one of ['签到提示超出范围怎么办？', '没有网络怎么签到？', '设备返修寄到哪里？', '多久可以提现？']) add(hot, 'button', one).onclick = () => put(one)

  const footer = add(document.body, 'footer')
  const picture = Object.assign(add(footer, 'button', '＋', 'picture'), { ariaLabel: '发送图片' })
  const input = Object.assign(add(footer, 'input'), { placeholder: '输入您的问题', maxLength: 500, enterKeyHint: 'send' })
  const send = () => (put(input.value), input.value = '')
  input.onkeydown = ({ key, isComposing }) => key === 'Enter' && !isComposing && send()
  add(footer, 'button', '发送').onclick = send

  // The app uploads the pictures and reports their progress.
  const shown = {}
  picture.onclick = () => {
    tell({ type: 'b' })
    tell({ action: 'uploadImage', sourceType: 'album', count: 3, batchId: 'ask' + Date.now() })
  }
  window.onAppMessage = ({ type, event, batchId, count, requestId, progress, downloadUrl }) => {
    if (type === 'keyborder') return last()
    if (type !== 'imageUpload') return
    if (event === 'picked') {
      hot.remove()
      const bubble = add(list, 'div', '', 'mine')
      for (let place = 0; place < count; place++) shown[batchId + '_' + place] = add(bubble, 'span', '上传中…')
      last()
    } else if (event === 'progress') shown[requestId].textContent = '上传中 ' + progress + '%'
    else if (event === 'fail') shown[requestId].textContent = '图片没有发送成功'
    else if (event === 'done') {
      const image = Object.assign(new Image(), { src: downloadUrl, alt: '图片' })
      shown[requestId].replaceWith(image)
      said.push(downloadUrl)
      delete shown[requestId]
      if (!Object.keys(shown).length) show({ content: '<p>图片已收到。我还不能看图回答，请再用文字说明您的问题。</p>' })
      last()
    }
  }

  const more = JSON.parse(asked.get('extDic') || 'null')
  if (await goOn()) hot.remove()
  else if (more?.messageIds?.length) (hot.remove(), ask(more))
  else if (asked.get('content')) put(asked.get('content'))
}`

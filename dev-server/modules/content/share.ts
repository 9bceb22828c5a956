import { CONTENT, type ContentFile } from '../../../src/api/records/content'
import { date } from '../../../src/lib/date'
import { web } from '../../web'
import { users } from '../../who'
import { asAuthor } from '../community'
import { storedFiles } from '../files'
import { webPage } from '../webpages'
import { contentFile } from './comments'
import { htmlOf, posts } from './posts'

/** What a shared link shows to whoever opens it, without a login, as long as it is published. */

export interface Shared {
  title: string
  /** Who and when. */
  facts: string
  /** HTML. */
  text: string
  /** Addresses. */
  pictures: string[]
  film?: string
  cover?: string
  file?: ContentFile
}

function sharedPost(number: string): Shared | undefined {
  const post = posts.get(number)
  if (post?.state !== 'published') return undefined
  // A link leaves the circle, what is said in it doesn't.
  if (post.circleNo)
    return {
      title: post.title,
      facts: '',
      text: '<p>该内容仅圈子成员可见，请打开维途，加入圈子后查看。</p>',
      pictures: [],
    }
  const { title, text, kind, authors, time, pictures, film, cover, file } = post
  const stored = storedFiles.get(file)
  const author = users.get(authors[0])
  return {
    title,
    text: kind === CONTENT.question || kind === CONTENT.film ? htmlOf(text) : text,
    film,
    cover: cover?.downloadUrl,
    facts: `${author ? asAuthor(author).name : ''}　${date(time, 'yyyy年M月d日')}`,
    pictures: pictures.map(({ downloadUrl }) => downloadUrl),
    ...(stored && { file: contentFile(stored) }),
  }
}

/** A module whose records are shared by such links adds where they are found. */
export const shares: ((number: string) => Shared | undefined)[] = [sharedPost]

web.get('/h5-v3/content/:number', (context) => {
  for (const find of shares) {
    const found = find(context.req.param('number'))
    if (found) return context.json(found)
  }
  return context.json({ message: '该内容已下架或删除' }, 404)
})

web.get('/h5-v3/*', (context) =>
  context.html(
    webPage({
      title: '维途社区',
      body: '<section id="content"><p>加载中…</p></section><section><h2>维途</h2><p>现场工程师的工作和交流，在应用中查看评论和更多内容。</p></section>',
      script: `
const place = document.querySelector('#content')
const add = (tag, fields) => place.appendChild(Object.assign(document.createElement(tag), fields))
const wide = { style: 'width:100%;border-radius:10px;margin:6px 0;display:block' }
async function show() {
  // All that says what was shared stands behind the "#".
  const asked = new URLSearchParams(location.hash.split('?')[1])
  const number = ['informationNo', 'packageNo', 'salonId'].map((name) => asked.get(name)).find(Boolean)
  const reply = await fetch('/h5-v3/content/' + encodeURIComponent(number))
  const { title, facts, text, film, cover, pictures, file, message } = await reply.json()
  place.replaceChildren()
  if (!reply.ok) return add('h1', { textContent: message })
  document.title = title
  add('h1', { textContent: title })
  add('small', { textContent: facts })
  if (film) add('video', { src: film, poster: cover ?? '', controls: true, playsInline: true, ...wide })
  add('div', { innerHTML: text })
  for (const src of pictures) add('img', { src, loading: 'lazy', ...wide })
  if (file) add('a', { href: file.downloadUrl, download: file.attachName, textContent: '下载 ' + file.attachName })
}
addEventListener('hashchange', show)
show()`,
    }),
  ),
)

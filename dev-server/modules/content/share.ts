/*
 * Shows shared content in a browser, without the app. The page is the same for every link; its
 * script reads the number from the address, fetches the content as JSON from the other route and
 * builds the elements from it. That route asks the functions in `shares` one after the other, and
 * `sharedPost` is the one for posts.
 */
import { CONTENT, type ContentFile } from '../../../src/api/records/content'
import { date } from '../../../src/lib/date'
import { web } from '../../web'
import { users } from '../../who'
import { asAuthor } from '../community'
import { storedFiles } from '../files'
import { webPage } from '../webpages'
import { contentFile } from './comments'
import { htmlOf, posts } from './posts'

/** The content behind a shared link. It needs no login, but the post must be published. */

export interface Shared {
  title: string
  /** The author and the date. */
  facts: string
  /** As HTML. */
  text: string
  /** The URLs of the pictures. */
  pictures: string[]
  film?: string
  /**
   * The picture shown before the film starts.
   */
  cover?: string
  file?: ContentFile
}

function sharedPost(number: string): Shared | undefined {
  const post = posts.get(number)
  // A missing post ends here too, since its state is undefined. The route then asks the next
  // function.
  if (post?.state !== 'published') return undefined
  // The link shows only the title of a circle's post, since the content is for members.
  if (post.circleNo)
    return {
      title: post.title,
      facts: '',
      text: '<p>该内容仅圈子成员可见，请打开维途，加入圈子后查看。</p>',
      pictures: [],
    }
  const { title, text, kind, authors, time, pictures, film, cover, file } = post
  // Posts without a stored file simply have no `file` in the answer, and the page shows no
  // download link.
  const stored = storedFiles.get(file)
  const author = users.get(authors[0])
  // The page inserts the text as HTML. Questions and films have plain text, so they are converted;
  // articles and data packages are HTML already.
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

/** Finds the content for a shared link. A module with records of its own adds a function. */
export const shares: ((number: string) => Shared | undefined)[] = [sharedPost]

// Has to stay above the route with the wildcard, which matches this path as well. The first
// function that finds something wins, and the page shows the message of a 404 as its heading.
web.get('/h5-v3/content/:number', (context) => {
  for (const find of shares) {
    const found = find(context.req.param('number'))
    if (found) return context.json(found)
  }
  return context.json({ message: '该内容已下架或删除' }, 404)
})

// Browsers don't send the part behind "#", so only the script can read the number:
// "#/a?informationNo=ZS260001" gives "ZS260001". A change of that part doesn't reload the page,
// hence the listener. The script is inside a template literal, so it joins strings with "+".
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
  // The link has its parameters behind the "#".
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

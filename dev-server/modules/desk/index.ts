import { allPages } from '../../../scripts/pages.mjs'
import { now } from '../../clock'
import { control } from '../../controls'
import { web } from '../../web'
import { draw, type Scene } from '../files/drawings'
import { notices } from '../notices'
import { samplePaper } from '../people/papers'

/** What the desk beside the phone asks for, apart from the switches of `/dev`. */

/** What a camera may see, large enough for a photo. */
web.get('/dev/scene/:name', (context) => {
  const name = context.req.param('name')
  const drawing = samplePaper(name) ?? draw({ scene: name as Scene, width: 4000, height: 3000 })
  return context.body(drawing, 200, { 'content-type': 'image/svg+xml' })
})

/** Title and file of each page, so that whoever sees one finds its code. */
web.get('/dev/pages', (context) => context.json(allPages()))

/** Publishes a notice to everybody. */
control(
  'notice',
  ({ theme = '现场作业提醒', content = '请注意安全。' }: { theme?: string; content?: string }) => {
    const id = Math.max(1000, ...notices.all().map((notice) => notice.id)) + 1
    const publishTime = now()
    notices.add({ id, theme, content, publishTime, kinds: [], readBefore: 0, attachmentUrl: [] })
    return { id, theme }
  },
)

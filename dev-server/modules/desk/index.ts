import { allPages } from '../../../scripts/pages.mjs'
import { now } from '../../clock'
import { control } from '../../controls'
import { web } from '../../web'
import { draw, type Scene } from '../files/drawings'
import { notices } from '../notices'
import { samplePaper } from '../people/papers'

/** The endpoints for the desk beside the phone, except the switches of the page `/dev`. */

/** The picture that the simulated camera sees, large enough for a photo. */
web.get('/dev/scene/:name', (context) => {
  const name = context.req.param('name')
  const drawing = samplePaper(name) ?? draw({ scene: name as Scene, width: 4000, height: 3000 })
  return context.body(drawing, 200, { 'content-type': 'image/svg+xml' })
})

/** The title and source file of each page, which the desk shows for the current one. */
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

/*
 * Offers an annual report to chosen users and serves both its page and its numbers. The step adds
 * a user to `offered`, `offersReport` tells other modules about it, and `getShare` counts how
 * often the user shares it. The page at `/annual/` is the same for everyone: its script takes the
 * token from the address and fetches the numbers of that user from `/annual/mine`.
 */
import { UserRole } from '../../../src/lib/roles'
import { DAY } from '../../../src/lib/time'
import { WORK } from '../../../src/api/records/states'
import { getShare } from '../../../src/api/report'
import { now } from '../../clock'
import { on } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection, save } from '../../store'
import { web } from '../../web'
import { kindsOf, leadsProvider, sessionOf, users, type User } from '../../who'
import { visits } from '../attendance/records'
import { webPage } from '../webpages'
import { isMember, orderOf, workOrders } from '../workorders/model'
import { siteOf } from '../orders/model'

const step = makerSteps('工作台')

/** The annual report of an engineer. The workbench offers it for some weeks. */
const offered = collection<{ id: string; shared: number }>('annualReports')

/**
 * The mere presence of a record means that the report is offered.
 */
export const offersReport = ({ id }: User): boolean => !!offered.get(id)

step('annualReport', {
  title: '提供年度报告',
  // Lists users with a password who are a provider's administrator or an engineer and have no
  // offer yet, so a second run can't set the count of shares back to 0.
  records: () =>
    users
      .filter(
        (one) =>
          !!one.password &&
          !offered.get(one.id) &&
          kindsOf(one).some(
            (kind) => kind === UserRole.SERVICE_PROVIDER_ADMIN || kind === UserRole.SERVICE_ENGINEER,
          ),
      )
      .map(({ id, name }) => ({ id, title: name })),
  run: (id) => void offered.add({ id, shared: 0 }),
})

// Without an offer the call does nothing and still succeeds.
on(getShare, ({ user }) => {
  const report = offered.get(user.id)
  if (report) report.shared++
})

// An administrator's report covers the orders of the whole provider, an engineer's those in which
// he took part. A missing or outdated session ends in status 401, upon which the page reports an
// invalid token.
web.get('/annual/mine', (context) => {
  const user = users.get(sessionOf(context.req.header('token'))?.userId)
  if (!user) return context.json({}, 401)
  const since = now() - 365 * DAY
  const leads = leadsProvider(user)
  // Work counts if it was completed within the last 365 days. A missing completion time is taken
  // as 0 and so falls out.
  const own = workOrders.filter(
    (one) =>
      one.workStatus === WORK.done &&
      (one.completeTime ?? 0) > since &&
      (isMember(one, user.id) || (leads && orderOf(one).supplierId === user.supplierId)),
  )
  const codes = new Set(own.map(({ workOrderCode }) => workOrderCode))
  // Counts calendar days, not visits: two visits on one date are one day, even if two engineers of
  // an administrator made them. An engineer's days come from his own visits, not from those of
  // colleagues on the same order.
  const days = new Set(
    visits
      .filter((one) => codes.has(one.workOrderCode) && (leads || one.userId === user.id))
      .map((one) => new Date(one.in.time).toDateString()),
  )
  save()
  // `orders` counts work orders, while `sites` counts each site once, however often it was
  // visited.
  return context.json({
    name: user.name,
    orders: own.length,
    days: days.size,
    sites: new Set(own.map((one) => siteOf(orderOf(one)).networkNo)).size,
  })
})

const STYLE = `
body{padding:0;color:#fff;background:linear-gradient(160deg,#104d9f,#1b6ddb 55%,#57a0ff);min-height:100vh}
header{display:flex;justify-content:space-between;padding:8px}header button{background:rgb(255 255 255/.16);min-width:44px}
main{padding:32px 28px}h1{font-size:30px;line-height:1.3}p{color:inherit;font-size:18px;margin:24px 0}b{font-size:44px;margin:0 6px}`

// The hash holds the route: `#/share` gives the path `share`, and `#/?token=abc` an empty path
// with the query `token=abc`. Browsers don't send the hash to the server, so the script passes the
// token on in a header. It uses `await` at the top level and therefore has to run as a module.
web.get('/annual/', (context) =>
  context.html(
    webPage({
      title: '年度服务报告',
      body: `<style>${STYLE}</style><header></header><main></main>`,
      script: `const [path, query] = location.hash.slice(2).split('?')
const asked = new URLSearchParams(query)
const main = document.querySelector('main')
const add = (place, tag, text) => Object.assign(place.appendChild(document.createElement(tag)), { textContent: text ?? '' })
const line = (before, number, after) => { const one = add(main, 'p', before); add(one, 'b', number); one.append(after) }
if (path === 'share') {
  add(main, 'h1', '每一步，都算数')
  add(main, 'p', '打开维途，看看你的年度服务报告。')
} else {
  const header = document.querySelector('header')
  Object.assign(add(header, 'button', '‹'), { ariaLabel: '返回', onclick: () => tell({ action: 'goBack' }) })
  add(header, 'button', '分享').onclick = () => tell({ action: 'getShareClick' })
  const reply = await fetch('/annual/mine', { headers: { token: asked.get('token') ?? '' } })
  if (!reply.ok) tell({ type: 'tokenInvalid' })
  else {
    const { name, orders, days, sites } = await reply.json()
    add(main, 'h1', name + '，这一年辛苦了')
    line('完成工单', orders, '个')
    line('到过', sites, '个现场')
    line('在现场工作', days, '天')
    add(main, 'p', '见远，行更远！')
  }
}`,
    }),
  ),
)

import { Hono } from 'hono'

/** Everything that isn't an endpoint of the app: files by their addresses, the page `/dev`, partners' pages. */
export const web = new Hono()

/** Marks "no page here", so that the endpoints are asked next. */
export const NO_PAGE = 'x-no-page'
web.notFound(() => new Response(null, { status: 404, headers: { [NO_PAGE]: '1' } }))

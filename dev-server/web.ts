import { Hono } from 'hono'

/** The routes of everything that isn't an endpoint: files, the page `/dev`, partners' pages. */
export const web = new Hono()

/** The header that marks an unknown page, so that the endpoints are tried next. */
export const NO_PAGE = 'x-no-page'
web.notFound(() => new Response(null, { status: 404, headers: { [NO_PAGE]: '1' } }))

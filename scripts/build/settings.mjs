import { createHash } from 'node:crypto'

/** Fails a production build that would contain the desk, with which anybody could log in as anybody. */
export const noForgottenDesk = {
  name: 'no-forgotten-desk',
  apply: 'build',
  configResolved({ env }) {
    if (env.VITE_MAIN_HOST && !env.VITE_ENV_NAME)
      throw new Error(
        'This build is for the servers of VITE_MAIN_HOST, but would carry the desk: name them in VITE_ENV_NAME ("online", "uat").',
      )
  },
}

let hosts = []

/**
 * Writes the Content Security Policy into the built page: the app may run, load and reach only itself and the hosts
 * that its settings name. Pictures, films, documents and web pages that the server links to may stand anywhere, but
 * only under HTTPS.
 */
export const policy = {
  name: 'content-security-policy',
  apply: 'build',
  configResolved({ env }) {
    const addresses = Object.values(env).flatMap(
      (value) => String(value).match(/\b(https?|wss?):\/\/[^/,\s{]+/g) ?? [],
    )
    // Without a server of its own the build is served by the development server, which plays the partners too.
    hosts = [...new Set(env.VITE_MAIN_HOST ? addresses : [...addresses, 'http://127.0.0.1:*'])]
  },
  generateBundle: {
    // When all scripts stand in the page.
    order: 'post',
    handler(_, { 'index.html': page }) {
      if (page) page.source = withPolicy(String(page.source))
    },
  },
}

export function withPolicy(html) {
  const own = [...html.matchAll(/<script(?: type="importmap")?>([^]*?)<\/script>/g)].map(
    ([, code]) => `'sha256-${hashOf(code)}'`,
  )
  const live = hosts.flatMap((host) => [host, host.replace(/^http/, 'ws')])
  const rules = {
    'default-src': ["'self'"],
    'script-src': ["'self'", "'wasm-unsafe-eval'", ...own],
    'style-src': ["'self'", "'unsafe-inline'"],
    'img-src': ["'self'", 'data:', 'blob:', 'https:', ...hosts],
    'media-src': ["'self'", 'data:', 'blob:', 'https:', ...hosts],
    'font-src': ["'self'", 'data:'],
    'connect-src': ["'self'", 'data:', 'blob:', 'https:', ...live],
    'worker-src': ["'self'", 'blob:'],
    'frame-src': ["'self'", 'blob:', 'https:', ...hosts],
    'object-src': ["'none'"],
    'base-uri': ["'none'"],
    'form-action': ["'self'"],
  }
  const content = Object.entries(rules)
    .map(([name, sources]) => [name, ...new Set(sources)].join(' '))
    .join('; ')
  const charset = '<meta charset="utf-8" />'
  return html.replace(
    charset,
    `${charset}\n    <meta http-equiv="Content-Security-Policy" content="${content}" />`,
  )
}

const hashOf = (code) => createHash('sha256').update(code).digest('base64')

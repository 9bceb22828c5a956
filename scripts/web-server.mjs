import { spawn } from 'node:child_process'
import { createHash, X509Certificate } from 'node:crypto'
import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { delimiter, join } from 'node:path'
import { getCertificate } from '@vitejs/plugin-basic-ssl'
import { buildApp } from './build-app.mjs'
import { compressBuild } from './build/compress.mjs'
import { root } from './installed.mjs'
import { loginKey } from './login-key.mjs'

/** The host names that `deploy/nginx.conf` gives as examples. */
export const NAMES = ['weitu.example.com', 'pages.weitu.example.com']

export const findNginx = () =>
  [...(process.env.PATH ?? '').split(delimiter), '/usr/sbin', '/usr/local/sbin']
    .map((folder) => join(folder, 'nginx'))
    .find(existsSync)

/** Builds the app as `npm run build` does, for these host names. Answers its folder. */
export async function buildForEngineers() {
  const [main, pages] = NAMES.map((name) => `https://${name}`)
  const { folder, code, output } = await buildApp({
    VITE_ENV_NAME: 'online',
    VITE_MAIN_HOST: main,
    VITE_PAGES_HOST: pages,
    VITE_LOGIN_KEY: loginKey().publicKey,
  })
  if (code) throw new Error(output)
  if (!existsSync(join(folder, 'br'))) await compressBuild(folder)
  return folder
}

/**
 * Serves the build in the folder `app` as engineers get it: by nginx with `deploy/nginx.conf`, before the development
 * server on `port`. It listens on a socket of this machine, whose address is the answer's `path`. A browser with `trust`
 * among its arguments takes the certificate for a good one: where it only overlooks errors, it caches nothing.
 */
export async function startWebServer({ app, port }) {
  const folder = mkdtempSync(join(tmpdir(), 'weitu-web-'))
  const path = join(folder, 'socket')
  const pem = join(folder, 'certificate.pem')
  const certificate = await getCertificate(join(root, '.cache/certificate'), 'weitu', NAMES)
  writeFileSync(pem, certificate)
  const site = readFileSync(join(root, 'deploy/nginx.conf'), 'utf8')
    .replaceAll('listen 80;', `listen unix:${path}-80;`)
    .replaceAll('listen 443 ssl http2;', `listen unix:${path} ssl http2;`)
    .replaceAll(/\/etc\/ssl\/weitu\.\w+/g, pem)
    .replaceAll('/srv/weitu/dist', app)
    .replaceAll('http://127.0.0.1:8080', `http://127.0.0.1:${port}`)
  const config = join(folder, 'nginx.conf')
  const temporary = ['client_body', 'proxy', 'fastcgi', 'uwsgi', 'scgi'].map(
    (name) => `${name}_temp_path ${folder}/${name};`,
  )
  writeFileSync(
    config,
    `daemon off;
pid ${folder}/pid;
${process.getuid() ? '' : 'user root;'}
events {}
http {
  types { text/html html; image/png png; image/svg+xml svg; text/javascript js; }
  access_log off;
  ${temporary.join('\n  ')}
${site}
}
`,
  )
  const server = spawn(findNginx(), ['-e', 'stderr', '-c', config], { stdio: 'inherit' })
  const ended = new Promise((done) => server.once('close', done))
  while (!existsSync(path) && server.exitCode === null) await new Promise((done) => setTimeout(done, 50))
  const key = new X509Certificate(certificate).publicKey.export({ type: 'spki', format: 'der' })
  const hash = createHash('sha256').update(key).digest('base64')
  return {
    path,
    trust: `--ignore-certificate-errors-spki-list=${hash}`,
    async close() {
      server.kill()
      await ended
      rmSync(folder, { recursive: true, force: true })
    },
  }
}

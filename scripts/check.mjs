import { spawn } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { installPackages, root } from './installed.mjs'

/** Each is a command of package.json too: `npm run lint`. */
const checks = ['types', 'lint', 'style', 'rooms', 'unused']

/** Runs all checks side by side, prints what they found, and answers how many passed and failed. */
export async function check() {
  const { scripts } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'))
  const codes = await Promise.all(
    checks.map(async (name) => {
      const { code, output, seconds } = await hear(scripts[name])
      console.log(`${code ? '✗' : '✓'} ${name} (${seconds} s)${code ? `\n${output}` : ''}`)
      return code
    }),
  )
  const failed = codes.filter(Boolean).length
  return { passed: codes.length - failed, failed }
}

/** Runs a command of the project and keeps what it prints. */
export function hear(command, env = {}) {
  const started = performance.now()
  const child = spawn(command, {
    cwd: root,
    shell: true,
    stdio: ['ignore', 'pipe', 'pipe'],
    env: {
      ...process.env,
      PATH: join(root, 'node_modules/.bin') + delimiter + process.env.PATH,
      ...(process.stdout.isTTY ? { FORCE_COLOR: '1' } : { NO_COLOR: '1' }),
      ...env,
    },
  })
  let output = ''
  child.stdout.on('data', (text) => (output += text))
  child.stderr.on('data', (text) => (output += text))
  return new Promise((resolve) =>
    child.on('close', (code) =>
      resolve({ code: code ?? 1, output, seconds: ((performance.now() - started) / 1000).toFixed(1) }),
    ),
  )
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  await installPackages()
  const { failed } = await check()
  process.exit(failed ? 1 : 0)
}

import { spawn } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { installPackages, root } from './installed.mjs'

/** The checks, each also a command of package.json: `npm run lint`. */
const checks = ['types', 'lint', 'style', 'rooms', 'unused']
const remedies = { style: 'npm run format' }

/** Runs all checks in parallel, prints what they found, and answers how many passed and which failed. */
export async function check() {
  const { scripts } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'))
  const failed = []
  await Promise.all(
    checks.map(async (name) => {
      const { code, output, seconds } = await hear(scripts[name])
      console.log(`${code ? '✗' : '✓'} ${name} (${seconds} s)${code ? `\n${output}` : ''}`)
      if (code) failed.push(remedies[name] ? `${name}: "${remedies[name]}" mends it` : name)
    }),
  )
  return { passed: checks.length - failed.length, failed }
}

/** Runs a command of the project and captures its output. */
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
  if (failed.length) console.log(`\n${failed.map((name) => `✗ ${name}`).join('\n')}`)
  process.exit(failed.length ? 1 : 0)
}

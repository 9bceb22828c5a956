import { spawn } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

// This script runs before anything is installed, so it imports only what Node.js brings along.

export const root = dirname(dirname(fileURLToPath(import.meta.url)))
const lock = join(root, '.cache', 'installing')

const packagesIn = (file) => JSON.parse(readFileSync(join(root, file), 'utf8')).packages
const known = 'node_modules/.package-lock.json'

/** Whether the installed packages match the lock file. */
export function upToDate() {
  if (!existsSync(join(root, known))) return false
  const there = packagesIn(known)
  return Object.entries(packagesIn('package-lock.json')).every(
    ([name, { version, optional, peer }]) =>
      !name ||
      optional ||
      (peer && !there[name]) ||
      // Copies of one folder may share npm's own list, which then tells of another's packages.
      (there[name]?.version === version && existsSync(join(root, name))),
  )
}

/** Installs the packages when they are missing or the lock file has changed. */
export async function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19))
    stop(`维途 needs Node.js 20.19 or newer; this is ${process.version}.`)
  if (upToDate()) return
  await alone(async () => {
    if (upToDate()) return
    console.log('Installing packages, once …')
    // A folder that others may be running from is brought up to date in place, never emptied.
    const how = existsSync(join(root, 'node_modules')) ? ['install', '--no-save'] : ['ci']
    rmSync(join(root, known), { force: true })
    const code = await run('npm', [...how, '--no-audit', '--no-fund', '--loglevel=error', '--prefer-offline'])
    if (code) stop('The packages could not be installed; npm says why above.')
  })
}

/** A lock file: of two starts from one folder the second waits until the first has installed the packages. */
async function alone(work) {
  mkdirSync(dirname(lock), { recursive: true })
  while (!taken()) await new Promise((resolve) => setTimeout(resolve, 300))
  try {
    await work()
  } finally {
    rmSync(lock, { force: true })
  }
}

function taken() {
  try {
    writeFileSync(lock, String(process.pid), { flag: 'wx' })
    return true
  } catch {
    // The process that held the lock may have been killed.
    if (existsSync(lock) && !isRunning(readFileSync(lock, 'utf8'))) rmSync(lock, { force: true })
    return false
  }
}

export function isRunning(pid) {
  try {
    return process.kill(Number(pid), 0)
  } catch (error) {
    return error.code === 'EPERM'
  }
}

/** Runs a command with its output on ours, and answers its exit code. */
export const run = (command, args, options = {}) =>
  new Promise((resolve) =>
    spawn(command, args, { cwd: root, stdio: 'inherit', shell: process.platform === 'win32', ...options })
      .on('error', () => resolve(127))
      .on('close', (code) => resolve(code ?? 1)),
  )

export function stop(message) {
  console.error(message)
  process.exit(1)
}

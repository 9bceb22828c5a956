import { spawn } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

// This script runs before anything is installed, so it imports only what Node.js brings along.

export const root = dirname(dirname(fileURLToPath(import.meta.url)))

const packagesIn = (file) => JSON.parse(readFileSync(join(root, file), 'utf8')).packages
const known = 'node_modules/.package-lock.json'

/** Whether the installed packages match the lock file. */
export function upToDate() {
  if (!existsSync(join(root, known))) return false
  const there = packagesIn(known)
  return Object.entries(packagesIn('package-lock.json')).every(
    ([name, { version, optional, peer }]) =>
      !name || optional || (peer && !there[name]) || there[name]?.version === version,
  )
}

/** Installs the packages when they are missing or the lock file has changed. */
export async function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19))
    stop(`维途 needs Node.js 20.19 or newer; this is ${process.version}.`)
  if (upToDate()) return
  console.log('Installing packages, once …')
  // `npm ci` empties the folder first, and the app may be running from it.
  const how = existsSync(join(root, 'node_modules')) ? ['install', '--no-save'] : ['ci']
  const code = await run('npm', [...how, '--no-audit', '--no-fund', '--loglevel=error', '--prefer-offline'])
  if (code) stop('The packages could not be installed; npm says why above.')
}

/** Whether a process with this number runs, whoever's it is. */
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

import { execFileSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { run, stop } from './installed.mjs'

const shell = 'chromium-headless-shell'
const names = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome']
const places = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  join(process.env.PROGRAMFILES ?? 'C:\\Program Files', 'Google/Chrome/Application/chrome.exe'),
]

/**
 * Finds the browser for journeys and screenshots: the one named in CHROMIUM, else the first that is installed. The
 * headless shell takes a third less of the processor, but has no switch for a camera and a place of its own: what needs
 * them, and the bench, take the full browser (`whole`).
 */
export function findChromium({ whole = false } = {}) {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const onPath = [...(whole ? [] : [shell]), ...names].flatMap((name) =>
    folders.map((dir) => join(dir, name)),
  )
  return [process.env.CHROMIUM, ...onPath, ...places].find((file) => file && existsSync(file))
}

function hasChineseFont() {
  if (process.platform !== 'linux') return true
  try {
    return execFileSync('fc-list', [':lang=zh', 'family'], { encoding: 'utf8' }).trim() !== ''
  } catch {
    return false
  }
}

/** Installs browser and font where this machine allows it; elsewhere prints in one line what is missing. */
export async function installChromium() {
  const missing = [
    ...(findChromium({ whole: true }) ? [] : ['chromium', shell]),
    ...(hasChineseFont() ? [] : ['fonts-noto-cjk']),
  ]
  if (!missing.length) return
  if (process.platform === 'linux' && process.getuid() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log(`Installing ${missing.join(' and ')}, once …`)
    const options = {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    }
    await run('apt-get', ['-qq', 'update'], options)
    await run('apt-get', ['-qq', 'install', '-y', '--no-install-recommends', ...missing], options)
  }
  const how = existsSync('/usr/bin/apt-get') ? `: sudo apt-get install ${missing.join(' ')}` : ''
  if (!findChromium({ whole: true }))
    stop(`The journeys need Chromium or Chrome, installed or named in CHROMIUM${how}`)
  if (!hasChineseFont()) stop(`The journeys need a Chinese font, such as Noto Sans CJK${how}`)
}

import { mkdirSync, readFileSync, readdirSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { installPackages, root } from './installed.mjs'
import { placesOf } from './places.mjs'
import { takeTurn } from './turns.mjs'

// `npm test` runs everything; `npm test -- sop` all checks, but only the unit tests and journeys of that feature.

const features = process.argv.slice(2)
const places = placesOf(features)
await installPackages()
await takeTurn(['npm test', ...features].join(' '))
const { check, hear } = await import('./check.mjs')
const { installChromium } = await import('./chromium.mjs')
const { buildApp } = await import('./build-app.mjs')
const { runJourneys } = await import('./journeys.mjs')

const results = join(root, '.cache', `results-${process.pid}`)
mkdirSync(results, { recursive: true })
process.once('exit', () => rmSync(results, { recursive: true, force: true }))
const reports = (name) => [
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${join(results, name)}`,
  '--passWithNoTests',
]

/** What a run of tests says of itself; one that broke off counts as a failure. */
function count(name, code) {
  let passed = 0
  let failed = 0
  try {
    const told = JSON.parse(readFileSync(join(results, name), 'utf8'))
    passed = told.numPassedTests
    failed = told.numFailedTests
  } catch {
    // It didn't get that far.
  }
  return { passed, failed: code && !failed ? 1 : failed }
}

async function unitTests() {
  const { code, output } = await hear(`vitest run ${[...places, ...reports('unit')].join(' ')}`)
  console.log(output)
  return count('unit', code)
}

async function journeys() {
  const files = features.map((name) => `tests/${name}.`)
  const all = readdirSync(join(root, 'tests')).map((name) => `tests/${name}`)
  if (files.length && !all.some((name) => files.some((start) => name.startsWith(start))))
    return { passed: 0, failed: 0 }
  const [{ code, output, folder, seconds }] = await Promise.all([buildApp(), installChromium()])
  console.log(`${code ? '✗' : '✓'} build (${seconds} s)\n${output}`)
  if (code) return { passed: 0, failed: 1 }
  // On a crowded machine one of many may miss its moment. It gets a second try, and its line says "retry".
  const options = ['--retry=1', ...reports('journeys')]
  const { passed, failed } = count('journeys', await runJourneys(folder, ...files, ...options))
  return { passed: passed + 1, failed }
}

const all = await Promise.all([check(), unitTests(), journeys()])
const sum = (key) => all.reduce((total, one) => total + one[key], 0)
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed`)
process.exitCode = sum('failed') ? 1 : 0

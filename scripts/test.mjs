import { mkdirSync, readFileSync, readdirSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { installPackages, root } from './installed.mjs'
import { placesOf, serversOf } from './places.mjs'

// `npm test` runs all checks, unit tests and journeys; `npm test -- sop` all checks, but only the journeys of that
// feature, its unit tests, those of the server modules that it calls, and the tables that look at all features.

const features = process.argv.slice(2)
const places = placesOf(
  features,
  `npm test         runs all checks, unit tests and journeys
npm test -- sop  all checks, but only the unit tests and journeys of a feature or server module`,
)
await installPackages()
const { check, hear } = await import('./check.mjs')
const { installChromium } = await import('./chromium.mjs')
const { buildApp } = await import('./build-app.mjs')
const { runJourneys } = await import('./journeys.mjs')

const results = join(root, '.cache', `results-${process.pid}`)
mkdirSync(results, { recursive: true })
process.once('exit', () => rmSync(results, { recursive: true, force: true }))
const options = ['--reporter=default', '--reporter=./scripts/reporter.mjs', '--passWithNoTests']

/** Reads how many tests passed and which failed from the reporter's file. */
function resultsIn(file, code) {
  try {
    const { passed, failed } = JSON.parse(readFileSync(file, 'utf8'))
    if (!code || failed.length) return { passed, failed }
  } catch {
    // The run ended before it wrote its results.
  }
  return { passed: 0, failed: [`vitest ended with code ${code}`] }
}

/** Who may do what, what hostile requests get, and which page each kind of task opens. */
const TABLES = ['dev-server/rights.test.ts', 'dev-server/hostile.test.ts', 'src/features/order/tasks.test.ts']

async function unitTests() {
  const RESULTS = join(results, 'unit')
  const some = places.length ? [...places, ...serversOf(places), ...TABLES] : []
  const all = [...some, ...options]
  const { code, output } = await hear(`vitest run ${all.join(' ')}`, { RESULTS })
  console.log(output)
  return resultsIn(RESULTS, code)
}

async function journeys() {
  const files = features.map((name) => `tests/${name}.`)
  const all = readdirSync(join(root, 'tests')).map((name) => `tests/${name}`)
  if (files.length && !all.some((name) => files.some((start) => name.startsWith(start))))
    return { passed: 0, failed: [] }
  const [{ code, output, folder, seconds }] = await Promise.all([buildApp(), installChromium()])
  console.log(`${code ? '✗' : '✓'} build (${seconds} s)${code ? `\n${output}` : ''}`)
  if (code) return { passed: 0, failed: ['build'] }
  const RESULTS = join(results, 'journeys')
  // On a busy machine a test may time out by chance. It gets one retry, and its line then says "retry".
  const ended = await runJourneys(folder, [...files, '--retry=1', ...options], { RESULTS })
  const { passed, failed } = resultsIn(RESULTS, ended)
  return { passed: passed + 1, failed }
}

const all = await Promise.all([check(), unitTests(), journeys()])
const passed = all.reduce((sum, one) => sum + one.passed, 0)
const failed = all.flatMap((one) => one.failed)
console.log(`\n${passed} passed, ${failed.length} failed${failed.map((name) => `\n✗ ${name}`).join('')}`)
process.exitCode = failed.length ? 1 : 0

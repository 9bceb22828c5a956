import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

/** Gives a test run a temporary folder, and deletes it at the end: the test processes end too suddenly to clean up. */
export default function () {
  const folder = mkdtempSync(join(tmpdir(), 'weitu-tests-'))
  process.env.TMPDIR = folder
  return () => rmSync(folder, { recursive: true, force: true })
}

import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

/** Gives a run of tests a folder for its temporary files, which goes with it: their processes end too suddenly to tidy. */
export default function () {
  const folder = mkdtempSync(join(tmpdir(), 'weitu-tests-'))
  process.env.TMPDIR = folder
  return () => rmSync(folder, { recursive: true, force: true })
}

import { writeFileSync } from 'node:fs'

/**
 * A test reporter that writes into the file RESULTS how many tests passed and which failed: `npm test` ends with this
 * summary.
 */
export default class Results {
  onTestRunEnd(files, errors) {
    const tests = files.flatMap((file) => [...file.children.allTests()])
    const named = (state) => tests.filter((test) => test.result().state === state)
    const failed = named('failed').map((test) => `${test.module.relativeModuleId}: ${test.fullName}`)
    // A file that can't be loaded has no tests, and an error outside of tests belongs to none: both count as
    // failures.
    for (const file of files)
      if (!file.ok() && !failed.some((name) => name.startsWith(`${file.relativeModuleId}:`)))
        failed.push(file.relativeModuleId)
    for (const { message } of errors) failed.push(`An error outside of the tests: ${message}`)
    writeFileSync(process.env.RESULTS, JSON.stringify({ passed: named('passed').length, failed }))
  }
}

import { gzipSync } from 'node:zlib'

const limit = 100

/** Asks the browser to compile the start's scripts beside the page, instead of each function when it is called. */
export const compileAtOnce = {
  name: 'compile-at-once',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      for (const chunk of startOf(files)) chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`
    },
  },
}

/** Everybody waits for the start's scripts at every start, so they may not grow with the pages. */
export const slimStart = {
  name: 'slim-start',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      const chunks = startOf(files)
      const size = chunks.reduce((sum, { code }) => sum + gzipSync(code).length, 0) / 1024
      if (size <= limit) return
      const modules = chunks.flatMap((chunk) => Object.entries(chunk.modules))
      const largest = modules
        .filter(([name]) => name.includes('/src/features/'))
        .sort(([, a], [, b]) => b.renderedLength - a.renderedLength)
        .map(
          ([name, { renderedLength }]) =>
            `  ${renderedLength} ${name.replace(/.*\/src\//, 'src/').replace(/\?.*/, '')}`,
        )
      this.error(
        `The start brings ${size.toFixed(0)} KB of compressed script, at most ${limit} are allowed. Everything that a ` +
          `boot.ts imports comes with it; what can wait is loaded there by import(). The largest of the features:\n` +
          largest.slice(0, 12).join('\n'),
      )
    },
  },
}

/** The scripts that the page names itself. */
function startOf(files) {
  const chunks = Object.values(files).filter(({ type }) => type === 'chunk')
  const names = new Set(chunks.filter((one) => one.isEntry).flatMap((one) => [one.fileName, ...one.imports]))
  return chunks.filter(({ fileName }) => names.has(fileName))
}

/** Files that wait for each other begin with pieces missing, on some phones and not on others. */
export const noCircles = {
  name: 'no-circles',
  apply: 'build',
  generateBundle(_, files) {
    const done = new Set()
    const walk = (name, way) => {
      if (way.includes(name))
        this.error(
          `These files of the build wait for each other: ${[...way, name].join(' → ')}. See "groups" in vite.config.ts.`,
        )
      if (done.has(name)) return
      for (const next of files[name]?.imports ?? []) walk(next, [...way, name])
      done.add(name)
    }
    Object.keys(files).forEach((name) => walk(name, []))
  },
}

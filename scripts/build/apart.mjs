import { readFileSync } from 'node:fs'
import { parseSync } from 'oxc-parser'

const files = /\/src\/api\/\w+\.ts$/

/**
 * Makes a module of each endpoint function and each address in the build, so that every page loads only those that it
 * calls. Left together in their files, all would come with the start, which calls some: 3 KB compressed for the app, and
 * as much again for the first page.
 */
export const apart = {
  name: 'endpoints-apart',
  apply: 'build',
  enforce: 'pre',
  load(id) {
    const [file, wanted] = id.split('?only=')
    if (!files.test(file)) return
    const text = readFileSync(file, 'utf8')
    const { body } = parseSync(file, text).program
    // A file with side effects stays whole, so that they happen once.
    if (body.some(({ type }) => type === 'ExpressionStatement')) return
    const imports = body.filter(({ type }) => type === 'ImportDeclaration')
    const pieces = new Map(body.map((one) => [nameOf(one), one]).filter(([name]) => name))
    // What uses others of its file stays with them.
    const neighbours = body
      .map((one) => one.declaration ?? one)
      .flatMap((one) => one.declarations ?? (one.type === 'FunctionDeclaration' ? one : []))
      .map((one) => one.id.name)
    const uses = ({ declaration }) => {
      const code = textOf(declaration.declarations[0].init).replaceAll(/'[^']*'/g, '')
      return neighbours.some((name) => new RegExp(`(?<!\\w|[^.]\\.)${name}\\b`).test(code))
    }
    const textOf = ({ start, end }) => text.slice(start, end)
    for (const [name, piece] of pieces) if (uses(piece)) pieces.delete(name)
    if (!pieces.size) return

    if (wanted)
      return {
        code: [...imports, pieces.get(wanted)].map(textOf).join('\n'),
        moduleType: 'ts',
        moduleSideEffects: false,
      }
    const rest = body.filter((one) => ![...pieces.values()].includes(one)).map(textOf)
    const others = [...pieces.keys()].map((name) => `export { ${name} } from '${file}?only=${name}'`)
    return { code: [...rest, ...others].join('\n'), moduleType: 'ts', moduleSideEffects: false }
  },
}

/** The name that a statement exports: `export const name = endpoint(…)`, `= upload(…)` or `= HOST + '/address'`. */
function nameOf({ type, declaration }) {
  if (type !== 'ExportNamedDeclaration' || declaration?.type !== 'VariableDeclaration') return
  const [{ id, init }] = declaration.declarations
  const isEndpoint = init.type === 'CallExpression' && ['endpoint', 'upload'].includes(init.callee.name)
  if (isEndpoint || init.type === 'BinaryExpression') return id.name
}

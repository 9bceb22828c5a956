/*
 * Prints the calls of the server at the terminal: a list by module, or, for names given as
 * arguments, the types sent and answered. Endpoints get their method, address and family from
 * `contract.txt`, web socket calls a fixed text instead. For a call asked for by name, `written`
 * walks its types with TypeScript's checker and turns them into text.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import ts from 'typescript'
import { checker, endpoints, socketCalls, tables } from './api-types.mjs'
import { root, stop } from './installed.mjs'

// `npm run calls` lists all calls of the maker's server; `npm run calls -- subTaskList` shows what one of them is sent,
// and what it answers.

const SUCCESS = {
  status: '"status": 0',
  code: '"code": "000"',
  success: '"success": true',
  any: '"code": "000" or "status": 0',
}
/**
 * A line holds columns parted by blanks, the first a key made of module, dot and name. Without a
 * fourth column the family is undefined.
 */
const contract = new Map(
  readFileSync(join(root, 'src/api/contract.txt'), 'utf8')
    .trim()
    .split('\n')
    .map((line) => line.split(/\s+/))
    .map(([name, method, address, family]) => [name, { where: `${method} ${address}`, family }]),
)
const calls = [
  ...endpoints.map((one) => ({ ...one, ...contract.get(`${one.module}.${one.name}`) })),
  ...socketCalls.map((one) => ({ ...one, module: 'web socket', where: 'over the web socket' })),
]

const wanted = process.argv.slice(2)
if (!wanted.length)
  for (const module of new Set(calls.map((one) => one.module))) {
    console.log(`\n${module}`)
    for (const { name, where, said } of calls.filter((one) => one.module === module))
      console.log(`  ${name}  ${where}  ${said.split('\n')[0]}`)
  }
for (const name of wanted) {
  // A word with a slash is also compared with the end of the address. A name that several modules
  // share shows them all.
  const found = calls.filter((one) => one.name === name || (name.includes('/') && one.where.endsWith(name)))
  if (!found.length) stop(`No call is named "${name}". This lists them all: npm run calls`)
  for (const { name, where, family, said, data, answer, kind } of found) {
    console.log(`\n${name}  ${where}\n${said}`)
    console.log(`\nIs sent ${kind === 'Upload' ? 'a file' : data ? written(data) : 'nothing'}`)
    console.log(`\nAnswers ${family ? `{ ${SUCCESS[family]}, "data": … }, with this data:\n` : ''}`)
    console.log(
      kind === 'Upload' ? 'a stored file: see docs/server.md' : answer ? written(answer) : 'nothing',
    )
  }
}

/** Writes a type as TypeScript does, down to its single values, with the comments of its fields. */
function written(type, { indent = '', above = [], names } = {}) {
  const { TypeFlags, TypeFormatFlags } = ts
  // `above` holds only the types around this one: a type used by two fields is written twice, but
  // one that contains itself ends here instead of recursing for ever.
  if (above.includes(type)) return '{ … as above }'
  const down = (one, more) => written(one, { indent, names, ...more, above: [...above, type] })
  if (type.isUnion()) {
    const named = (one) => [down(one), names?.get(one.value)].filter(Boolean).join(' ')
    const ways = type.types.filter(({ flags }) => !(flags & TypeFlags.Undefined)).map(named)
    // The checker holds a boolean as a union of two values; sorting puts `false` before `true`, so
    // that the pair can be folded.
    return ways.sort().join(' | ').replace('false | true', 'boolean')
  }
  if (checker.isArrayType(type)) {
    const one = down(checker.getTypeArguments(type)[0])
    // `"a" | "b"` needs its brackets to become `("a" | "b")[]`; an object needs none, even with a
    // union among its fields.
    return one.includes(' | ') && !one.startsWith('{') ? `(${one})[]` : `${one}[]`
  }
  const fields = type.flags & (TypeFlags.Object | TypeFlags.Intersection) ? type.getProperties() : []
  if (!fields.length || type.getCallSignatures().length)
    return checker.typeToString(type, undefined, TypeFormatFlags.InTypeAlias | TypeFormatFlags.NoTruncation)
  const inner = `${indent}  `
  const lines = fields.map((field) => {
    const said = ts.displayPartsToString(field.getDocumentationComment(checker)).replaceAll('\n', ' ')
    const mark = field.flags & ts.SymbolFlags.Optional ? '?' : ''
    // The table of value names is found by the field's source text: `Status[]` would be looked up
    // as `Status`. Without a match `names` is undefined, which keeps an outer field's names from
    // reaching this one.
    const declared = field.valueDeclaration?.type?.getText() ?? ''
    const names = tables.get(declared.split(/\W/).find((word) => tables.has(word)))
    const value = down(checker.getTypeOfSymbol(field), { indent: inner, names })
    return `${said && `${inner}/** ${said} */\n`}${inner}${field.name}${mark}: ${value}`
  })
  return `{\n${lines.join('\n')}\n${indent}}`
}

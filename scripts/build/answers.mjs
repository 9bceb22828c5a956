import { schemas } from '../schemas.mjs'

const file = /\/src\/api\/(\w+)\.ts(\?|$)/

/** Gives each endpoint function the schema of its answer, read from its type, by which `completeAnswer` completes it. */
export const answers = {
  name: 'answers',
  enforce: 'pre',
  async transform(code, id) {
    const [, module] = file.exec(id) ?? []
    const names = module
      ? [...code.matchAll(/^export const (\w+) = endpoint\b/gm)].map(([, name]) => name)
      : []
    if (!names.length) return
    const { answered } = await schemas()
    const given = names
      .filter((name) => answered[`${module}.${name}`])
      .map((name) => `${name}.answer = ${JSON.stringify(answered[`${module}.${name}`])}`)
    return { code: [code, ...given].join('\n'), map: null }
  },
  // Types are gone from the code that runs, so nothing else would tell the functions of a record that it has changed.
  hotUpdate({ file: changed, modules }) {
    if (!changed.includes('/src/api/records/')) return
    const all = [...this.environment.moduleGraph.idToModuleMap.values()]
    return [...modules, ...all.filter(({ id }) => file.test(id ?? ''))]
  },
}

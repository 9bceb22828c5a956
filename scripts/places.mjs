import { existsSync, readFileSync, readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { root, stop } from './installed.mjs'

/**
 * Finds the folders of a feature, a server module, a room or a path: `sop`, `orders`, `ui`, `src/ui/icons`. Asked for
 * `--help`, it prints that of the command and ends it.
 */
export function placesOf(names, help) {
  if (names.some((name) => ['--help', '-h'].includes(name))) {
    console.log(help)
    process.exit()
  }
  return names.flatMap((name) => {
    const found = [`src/features/${name}`, `dev-server/modules/${name}`, `src/${name}`, name]
      .filter((place) => existsSync(join(root, place)))
      .map((place) => (statSync(join(root, place)).isDirectory() ? `${place.replace(/\/$/, '')}/` : place))
    if (!found.length) stop(`Nothing is called "${name}": no feature, no module of the server, no folder.`)
    return found
  })
}

/** Finds the server modules that features call: each has the name of a file of `src/api` that they import. */
export function serversOf(places) {
  const asked = places
    .filter((place) => place.startsWith('src/features/') && place.endsWith('/'))
    .flatMap((place) => readdirSync(join(root, place), { recursive: true }).map((name) => place + name))
    .filter((file) => /\.(ts|vue)$/.test(file))
    .flatMap((file) => [...readFileSync(join(root, file), 'utf8').matchAll(/'@\/api\/(\w+)'/g)])
  return [...new Set(asked.map(([, name]) => `dev-server/modules/${name}/`))].filter((place) =>
    existsSync(join(root, place)),
  )
}

import { expect, it } from 'vitest'
import type { Endpoint } from './endpoint'

/**
 * App and development server share these functions, so a wrong address would pass every other test. contract.txt is
 * what the maker's server was agreed to answer. Who changes it on purpose writes it anew: npx vitest run contract -u
 */
it('calls what the maker’s server answers', async () => {
  const modules = import.meta.glob<Record<string, Partial<Endpoint> | undefined>>(['./*.ts', '!./*.test.ts'])
  const all: string[] = []
  for (const [file, load] of Object.entries(modules))
    for (const [name, one] of Object.entries(await load()))
      if (one?.method && one.address)
        all.push(`${file.slice(2, -3)}.${name} ${one.method} ${one.address} ${one.family}`)
  await expect(`${all.sort().join('\n')}\n`).toMatchFileSnapshot('contract.txt')
})

import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { downloadAddress, storedOnce } from '../files'
import type { Topic } from './topics'

const assets = join(dirname(fileURLToPath(import.meta.url)), 'assets')

/** The film about a topic's device: its URL, and its length in seconds. */
export const filmOf = ({ film }: Pick<Topic, 'film'>) => ({
  film: downloadAddress(storedOnce(join(assets, `${film}.webm`))),
  duration: 20,
})

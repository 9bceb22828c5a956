import { vi } from 'vitest'

// Raises the timeout of `vi.waitFor`, by default one second: journeys and builds run beside the unit tests and slow
// them down.
const { waitFor } = vi
vi.waitFor = ((check, options = 15_000) => waitFor(check, options)) as typeof waitFor

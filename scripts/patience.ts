import { vi } from 'vitest'

// `vi.waitFor` gives up after a second. Journeys and builds run beside the unit tests, so everything may take longer.
const { waitFor } = vi
vi.waitFor = ((check, options = 15_000) => waitFor(check, options)) as typeof waitFor

import { vi } from 'vitest'

// The mock of the page stack for tests with `vi.mock('@/platform/pages')`: no page opens, and the test sees which
// ones would have.

export const emit = vi.fn()
export const open = vi.fn(() => ({ channel: { emit } }))
export const openUrl = vi.fn()
export const bringForward = vi.fn(() => false)
export const switchTab = vi.fn()
export const relaunch = vi.fn()
export const pageBelow = vi.fn()
export const renewTopPage = vi.fn()
export const renewTabs = vi.fn()
export const addInterceptor = vi.fn()
export const onFront = vi.fn()
export const onPageShown = vi.fn()
export const onBackKey = () => () => {}
export const painted = async () => {}
export const topAddress = vi.fn(() => 'pages/page/somewhere')
export const isKnown = (address: string) => address.startsWith('pages/')

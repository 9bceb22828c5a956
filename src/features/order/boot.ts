import { storage } from '@/platform/storage'
import type { FeatureHooks } from '@/session'

/** Sends the reports that wait since an earlier day, when the first page has been drawn. */
const sendReports = () =>
  setTimeout(() => {
    if (storage.get('unsentReports')?.length) void import('./reports').then(({ sendAll }) => sendAll())
  }, 1500)

export default {
  show: sendReports,
  login: sendReports,
  async logout() {
    const { forgetSketches } = await import('./sketch')
    forgetSketches()
  },
} satisfies FeatureHooks

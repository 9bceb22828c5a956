/*
 * Whenever a page with a tab is shown to a WT_ARTISAN, loads the tax module on demand and runs its
 * check; failures are swallowed.
 */
import { onPageShown } from '@/platform/pages'
import { session, UserRole, type FeatureHooks } from '@/session'

export default {
  start() {
    onPageShown(({ tab }) => {
      if (!tab || session.roleKind !== UserRole.WT_ARTISAN) return
      import('./tax').then(({ getLegalEntityInfo }) => getLegalEntityInfo()).catch(() => {})
    })
  },
} satisfies FeatureHooks

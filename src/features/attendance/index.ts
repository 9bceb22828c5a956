import { lazyComponent } from '@/lib/lazyComponent'
import { defineAsyncComponent } from 'vue'

export { forgetSignIn } from './draft'
export { checkSignOverTenMinutes } from './early'
export { exitCheck, refreshLocation, signOutAt } from './leaving'
const card = () => import('./parts/SignInForm.vue')
export const SignInForm = defineAsyncComponent(card)
/** Prefetches the card, since there may be no network at the site. */
export const fetchSignInForm = (): void => void card().catch(() => {})
/** Tells an engineer that he needs no exit check: `<FreeCheckTip v-model="open" @close-tip="goOn" />`. */
export const FreeCheckTip = lazyComponent(() => import('./parts/FreeCheckTip.vue'))
export const SignOutPop = lazyComponent(() => import('./parts/SignOutPop.vue'))
/** Who of an order's team was at the site, and when: `<SignStatistics :order-code />`. */
export const SignStatistics = lazyComponent(() => import('./visits/SignStatistics.vue'))

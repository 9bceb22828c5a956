import { defineAsyncComponent } from 'vue'
import { lend } from '@/lib/part'

export { forgetSignIn } from './draft'
export { checkSignOverTenMinutes } from './early'
export { navigateToexit, refreshLocation, signOutAt, type OrderCodes } from './leaving'

const card = () => import('./parts/SignContentCard.vue')
export const SignContentCard = defineAsyncComponent(card)
/** Beforehand, since at the site there may be no network. */
export const fetchSignContentCard = (): void => void card().catch(() => {})

export const SignOutPop = lend(() => import('./parts/SignOutPop.vue'))

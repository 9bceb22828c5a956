import { defineAsyncComponent } from 'vue'

export { checkSignOverTenMinutes } from './early'
export { navigateToexit, refreshLocation, signOutAt, type OrderCodes } from './leaving'

export const SignOutPop = defineAsyncComponent(() => import('./parts/SignOutPop.vue'))

export type * from './types'
export { default as PageStack } from './PageStack.vue'
export {
  addInterceptor,
  ask,
  back,
  definePages,
  onBackKey,
  open,
  openUrl,
  relaunch,
  renewTopPage,
  replace,
  stack,
  switchTab,
  topAddress,
  usePage,
} from './stack'

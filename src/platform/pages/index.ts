export type * from './types'
export { hearBrowserBack, onBackKey, pressBack } from './back'
export { default as BackArrow } from './BackArrow.vue'
export { definePages, isKnown, preload, type Entry } from './entry'
export { atHome, onFront, painted } from './front'
export { keyboard } from './keyboard'
export { default as OverPage } from './OverPage.vue'
export { default as PageStack } from './PageStack.vue'
export { startPages } from './restore'
export { usePage } from './page'
export {
  addInterceptor,
  openForResult,
  atFirst,
  back,
  backTo,
  bringForward,
  onPageShown,
  open,
  openUrl,
  pageBelow,
  relaunch,
  renewTabs,
  renewTopPage,
  replace,
  switchTab,
  topAddress,
} from './stack'

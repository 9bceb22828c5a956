import { createApp, watch } from 'vue'
import { CallFailure } from '@/api/failure'
import { areKept, filesKept, siteKept } from '@/platform/ahead'
import { loadDialogs } from '@/platform/feedback'
import { callAfter } from '@/platform/http'
import { definePages, hearBrowserBack, onFront, painted, preload, startPages } from '@/platform/pages'
import { openStorage } from '@/platform/storage'
import { firstPage, addHooks, restore, runHooks, tabBarList } from '@/session'
import App from './app/App.vue'
import { shell } from './app/boot'
import { boots, firstPages } from './app/features'
import { routes } from './app/routes'
import { hindrance, standStill } from './platform/standstill'
import { loadIcons } from './ui/icons'
import './ui/tokens.css'

async function start() {
  const reason = hindrance()
  if (reason) return standStill(reason)
  definePages(routes, async () => (await import('./app/pages')).pages, firstPages)
  await openStorage()
  restore()
  addHooks([...boots, shell])

  const begun = startPages(firstPage)
  const app = createApp(App)
  // Of a call that failed the user has read already; nobody has to catch it.
  app.config.errorHandler = (error) => void (error instanceof CallFailure || console.error(error))
  const drawn = begun.then(() => {
    app.mount('#app')
    return painted(1000)
  })
  callAfter(drawn)
  // While the first page's code is on its way.
  runHooks('start')
  addEventListener('pagehide', () => runHooks('exit'))
  await drawn
  hearBrowserBack()
  onFront((front) => runHooks(front ? 'show' : 'hide'), true)
}
const started = start()

// No code of a feature may run before the storage is open, so all this waits for the start.
void started.then(() => setTimeout(keep, 1200))
async function keep() {
  import('./platform/pages/finger').catch(() => {})
  if (!import.meta.env.DEV)
    await import('./platform/offline').then(({ keepFiles }) => keepFiles()).catch(() => {})
  areKept('site')
  areKept('all')
}

// Prefetches what the user will need next: a moment later the network may be gone.
const later = (task: () => unknown) => void siteKept.then(task)
later(() => {
  document.querySelector('[rel=icon]')?.setAttribute('href', '/icon.svg')
  document.head.append(
    Object.assign(document.createElement('link'), { rel: 'manifest', href: '/manifest.webmanifest' }),
  )
})
later(loadIcons)
later(loadDialogs)
later(() => import('./platform/pictures/viewer').catch(() => {}))
watch(
  tabBarList,
  (tabs) =>
    void filesKept.then(async () => {
      await preload(tabs.map((tab) => tab.pagePath))
      // The stars and ticks of the kit, whose styles came with these pages.
      await document.fonts.load('1em vant-icon').catch(() => {})
    }),
  { immediate: true },
)

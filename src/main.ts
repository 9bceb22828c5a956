import { createApp, watch } from 'vue'
import { CallFailure } from '@/api/failure'
import { loadDialogs } from '@/platform/feedback'
import { definePages, onFront, preload, preloadKept, startPages } from '@/platform/pages'
import { openStorage } from '@/platform/storage'
import { hangIn, restore, runBoots, tabBarList } from '@/session'
import App from './app/App.vue'
import { shell } from './app/boot'
import { boots, pages } from './app/features'
import { routes } from './app/routes'
import { loadIcons } from './ui/icons'
import './ui/tokens.css'

definePages(routes, pages)
const opened = openStorage()
// The first page is drawn together with the shell around it, which saves the phone a whole layout.
await Promise.all([opened, preloadKept(opened)])
restore()
hangIn([...boots, shell])

runBoots('start')
runBoots('show')
onFront((front) => runBoots(front ? 'show' : 'hide'))
addEventListener('pagehide', () => runBoots('exit'))

const app = createApp(App)
// Of a call that failed the user has read already; nobody has to catch it.
app.config.errorHandler = (error) => void (error instanceof CallFailure || console.error(error))
app.mount('#app')
await startPages('pages/init/init')

// What the user will want next is fetched while nothing else waits: a moment later the network may be gone.
const later = (task: () => void) => setTimeout(task, 1500)
later(loadIcons)
later(loadDialogs)
watch(tabBarList, (tabs) => later(() => preload(tabs.map((tab) => tab.pagePath))), { immediate: true })

import { createApp } from 'vue'
import { CallFailure } from '@/api/failure'
import { definePages, onFront, renewTabs, startPages } from '@/platform/pages'
import { openStorage } from '@/platform/storage'
import { hangIn, restore, runBoots } from '@/session'
import App from './app/App.vue'
import { boots, pages } from './app/features'
import { routes } from './app/routes'
import './ui/tokens.css'

await openStorage()
restore()
definePages(routes, pages)
hangIn([...boots, { login: renewTabs, roleChange: renewTabs, logout: renewTabs }])

runBoots('start')
runBoots('show')
onFront((front) => runBoots(front ? 'show' : 'hide'))
addEventListener('pagehide', () => runBoots('exit'))

const app = createApp(App)
// Of a call that failed the user has read already; nobody has to catch it.
app.config.errorHandler = (error) => void (error instanceof CallFailure || console.error(error))
app.mount('#app')
await startPages('pages/init/init')

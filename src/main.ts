import { createApp } from 'vue'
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

createApp(App).mount('#app')
await startPages('pages/init/init')

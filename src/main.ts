import { createApp } from 'vue'
import { definePages, relaunch } from '@/platform/pages'
import { openStorage } from '@/platform/storage'
import { hangIn, restore, runBoots } from '@/session'
import App from './app/App.vue'
import { boots, pages } from './app/features'
import { routes } from './app/routes'
import UnbuiltPage from './app/UnbuiltPage.vue'
import './ui/tokens.css'

await openStorage()
restore()
hangIn(boots)
definePages(routes, pages, UnbuiltPage)
createApp(App).mount('#app')
runBoots('start')
relaunch('pages/init/init')
runBoots('show')

import { createApp } from 'vue'
import { definePages, relaunch } from '@/platform/pages'
import { openStorage } from '@/platform/storage'
import App from './app/App.vue'
import { boots, pages } from './app/features'
import { routes } from './app/routes'
import UnbuiltPage from './app/UnbuiltPage.vue'
import './ui/tokens.css'

await openStorage()
definePages(routes, pages, UnbuiltPage)
createApp(App).mount('#app')
relaunch('pages/init/init')
for (const boot of boots) boot.start?.()
for (const boot of boots) boot.show?.()

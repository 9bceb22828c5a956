import { createApp } from 'vue'
import { openInMemory } from '@/platform/storage'
import '@/ui/tokens.css'
import Gallery from './Gallery.vue'
import Wall from './Wall.vue'

/*
 * Every control, live, with its tag and when to take it. A phone's width shows one group or all; a desk shows
 * the groups side by side, each in a phone's width of its own, since the controls take their sizes from it.
 */
openInMemory()
createApp(window.innerWidth < 640 ? Gallery : Wall).mount('#gallery')

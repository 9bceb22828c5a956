import { createApp } from 'vue'
import Desk from './Desk.vue'
import './desk.css'

/*
 * The start page on a desk: the app on a phone of its own, and beside it what a desk lacks. The app in the frame
 * is the same that a phone opens.
 */
createApp(Desk).mount('#desk')

import { createApp } from 'vue'
import Desk from './Desk.vue'
import './desk.css'

/*
 * The entry of the desk: the app in a simulated phone, with the panel that controls it. The app in the iframe is the
 * same that a phone opens.
 */
createApp(Desk).mount('#desk')

import { createApp } from 'vue'
import ClosedPhone from './ClosedPhone.vue'
import '../ui/tokens.css'

/* The entry of the simulated home screen, which replaces the app in the phone while that is closed. */
createApp(ClosedPhone).mount('#home')

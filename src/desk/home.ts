import { createApp } from 'vue'
import ClosedPhone from './ClosedPhone.vue'
import '../ui/tokens.css'

/*
 * The phone while the app is closed: its home screen, where notices arrive all the same.
 */
createApp(ClosedPhone).mount('#home')

import { createApp } from 'vue'
import Staff from './Staff.vue'
import '../ui/tokens.css'

/*
 * A call's other side for those who have no login here: the maker's people. The page `/dev` opens it as a window.
 */
createApp(Staff).mount('#staff')

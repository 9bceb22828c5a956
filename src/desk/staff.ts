import { createApp } from 'vue'
import Staff from './Staff.vue'
import '../ui/tokens.css'

/*
 * The entry of a window that plays one of the maker's people in a call, for tests with somebody who can't log in. The
 * page `/dev` opens it.
 */
createApp(Staff).mount('#staff')

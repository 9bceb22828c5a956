import './calls'
import '@/platform/overlay'

export { checkIMAccountStatus, imLogout, qx_checkIMConnectStatus } from './account'
export { openGlobalListening } from './listeners'
export { close, renew } from './database'

export { addAccessRecord, type Access } from './access'
export { askAccess, askPrivacy } from './ask'
export { permissionTip } from './permissionTip'

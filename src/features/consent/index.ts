export { addAccessRecord, type Access } from './access'
export { askAccess, askPrivacy, complianceTip, tipOf } from './ask'
export { permissionTip } from './permissionTip'

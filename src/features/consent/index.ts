export { addAccessRecord, type Access } from './access'
export { askAccess, askPrivacy, complianceTip, tipOf } from './ask'
export { CAMERA_PRIVACY, fetchPrivacy } from './privacy'
export { permissionTip } from './permissionTip'

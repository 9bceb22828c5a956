import { lazyComponent } from '@/lib/lazyComponent'
import { checkNeedInputFaceInfo, offerCamera, start } from './face/identify'

/** Checks the user's identity by his face. */
export const faceIdentify = { start, checkNeedInputFaceInfo, offerCamera }

export { checkRoles } from './newRole'
export type { CertificateQuery } from './declarations'
export { PROFILE_TEXTS, type ProfileText } from './profile/texts'
/** The form for a certificate. The server fills it in from a photo. */
export const CertificateForm = lazyComponent(() => import('./parts/CertificateForm.vue'))
/** A certificate with its picture and state. */
export const CertificateCard = lazyComponent(() => import('./parts/CertificateCard.vue'))
/** The areas where somebody works, as one table per province. */
export const AreaTable = lazyComponent(() => import('./parts/AreaTable.vue'))
/** Shows the state of the user's registration as an engineer, wherever a page includes it. */
export const EngineerStatus = lazyComponent(() => import('./parts/EngineerStatus.vue'))
/** The first rows of the user's own profile. */
export const ProfileHead = lazyComponent(() => import('./parts/ProfileHead.vue'))
/** The user's own certificates, with buttons to add, edit and remove them. */
export const OwnCertificates = lazyComponent(() => import('./parts/OwnCertificates.vue'))
/** A dialog for one text. It stays open until the text is stored. */
export const EditText = lazyComponent(() => import('./parts/EditText.vue'))
/** Lets the user take or choose a profile picture. Answers its code once it is stored. */
export const takeAvatar: (typeof import('./profile/avatar'))['takeAvatar'] = async (agrees) =>
  (await import('./profile/avatar')).takeAvatar(agrees)

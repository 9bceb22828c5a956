import { lend } from '@/lib/part'
import { checkNeedInputFaceInfo, offerCamera, start } from './face/identify'

/** Looks whether the user is who he says. */
export const faceIdentify = { start, checkNeedInputFaceInfo, offerCamera }

export { checkRoles } from './newRole'
export type { CertificateQuery } from './declarations'
export { PROFILE_TEXTS, type ProfileText } from './profile/texts'
/** Enters or corrects a certificate; the server reads its photo. */
export const CertificateForm = lend(() => import('./parts/CertificateForm.vue'))
/** A certificate with its picture, and whether it still holds. */
export const CertificateCard = lend(() => import('./parts/CertificateCard.vue'))
/** Where somebody works, as a table for each province. */
export const AreaTable = lend(() => import('./parts/AreaTable.vue'))
/** On a page of its own accord: how the user's registration as an engineer stands. */
export const EngineerStatus = lend(() => import('./parts/EngineerStatus.vue'))
/** The first rows of a user's own profile. */
export const ProfileHead = lend(() => import('./parts/ProfileHead.vue'))
/** The user's own certificates, to add, correct and remove. */
export const OwnCertificates = lend(() => import('./parts/OwnCertificates.vue'))
/** Asks for one text in a dialog, which stays open until it is stored. */
export const EditText = lend(() => import('./parts/EditText.vue'))
/** Lets the user take or choose a picture of himself; answers its code once it is stored. */
export const takeAvatar: (typeof import('./profile/avatar'))['takeAvatar'] = async (agrees) =>
  (await import('./profile/avatar')).takeAvatar(agrees)

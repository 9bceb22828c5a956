import { lend } from '@/lib/part'
import { checkNeedInputFaceInfo, start } from './face/identify'

/** Looks whether the user is who he says. */
export const faceIdentify = { start, checkNeedInputFaceInfo }

export type { CertificateQuery } from './declarations'

/** Enters or corrects a certificate; the server reads its photo. */
export const CertificateForm = lend(() => import('./parts/CertificateForm.vue'))

/** A certificate with its picture, and whether it still holds. */
export const CertificateCard = lend(() => import('./parts/CertificateCard.vue'))

/** Where somebody works, as a table for each province. */
export const AreaTable = lend(() => import('./parts/AreaTable.vue'))

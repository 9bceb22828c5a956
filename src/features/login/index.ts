import { lend } from '@/lib/part'
import { checkNeedInputFaceInfo, start } from './face/identify'

/** Looks whether the user is who he says. */
export const faceIdentify = { start, checkNeedInputFaceInfo }

export type { CertificateQuery } from './declarations'

/** Enters or corrects a certificate; the server reads its photo. */
export const CertificateForm = lend(() => import('./parts/CertificateForm.vue'))

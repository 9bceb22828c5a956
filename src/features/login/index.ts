import { checkNeedInputFaceInfo, start } from './face/identify'

/** Looks whether the user is who he says. */
export const faceIdentify = { start, checkNeedInputFaceInfo }

export { fetchPoints } from './pointItems'
export type { CameraStep, Jump, Place } from './steps'
export { useSteps } from './useSteps'

export { fetchPoints } from './pointItems'
export type { CameraStep, Jump, Place, StepParams } from './steps'
export { useSteps } from './useSteps'

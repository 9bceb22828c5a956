export { fetchPoints } from './pointItems'
export type { CameraStep, Jump, NamedPoint } from './steps'
export { useSteps } from './useSteps'

export { engineerIdOf, setFollow } from './follow'
export { addPoints, earn } from './points'

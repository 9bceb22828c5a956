export { addPoints } from './points'

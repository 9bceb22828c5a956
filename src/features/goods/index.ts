export { openScanner } from './products/open'

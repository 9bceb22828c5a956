import './notices'
import './seed'
import './seedMessages'

export { tell } from './messages'
export { notices } from './notices'

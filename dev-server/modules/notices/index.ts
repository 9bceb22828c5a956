import './notices'
import './seed'

export { tell } from './messages'
export { notices } from './notices'

import './notices'
import './seed'
import './seedMessages'

export { tell } from './messages'
export { mayRead, notices } from './notices'

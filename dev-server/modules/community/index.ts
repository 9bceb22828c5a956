import './points'
import './seed'

export { circles, circlesOf, isMember, join, shownCircle } from './circles'
export { asAuthor, follow } from './follows'
export { earned } from './points'

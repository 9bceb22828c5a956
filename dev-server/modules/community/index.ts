import './circles'
import './points'
import './seed'

export { circles, circlesOf, isMember, join, shownCircle } from './circles'
export { asAuthor, fansOf, follow, followedBy } from './follows'
export { byHobbies } from './hobbies'
export { earned, pointsOf } from './points'

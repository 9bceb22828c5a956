import './commenting'
import './complaints'
import './mine'
import './reading'
import './seed'
import './seedMine'
import './share'
import './steps'
import './writing'

/**
 * What people write for each other. Lists of all modules find it by `postsFor` and write it by `rowOf`; what else can
 * be commented on or kept joins by `subjects`, `collectedCourses` and `shares`.
 */
export { CATEGORIES } from './categories'
export { subjects } from './commenting'
export { comments, commentsBelow } from './comments'
export { collectedCourses } from './mine'
export { mayRead, posts, postsFor, rowOf } from './posts'
export { shares } from './share'

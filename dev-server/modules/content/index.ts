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
 * The posts of users. Other modules find them by `postsFor` and convert them for lists by `rowOf`. They add their own
 * records to comments, favourites and shared links by `subjects`, `collectedCourses` and `shares`.
 */
export { CATEGORIES } from './categories'
export { subjects } from './commenting'
export { comments, commentsBelow } from './comments'
export { collectedCourses } from './mine'
export { mayRead, posts, postsFor, rowOf } from './posts'
export { shares } from './share'

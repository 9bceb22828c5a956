import './application'
import './areas'
import './certificates'
import './collected'
import './departments'
import './education'
import './faces'
import './members'
import './ownItems'
import './profile'
import './seed'
import './seedMembers'

/**
 * The records of people. Other modules use these functions, and convert a person to the form that an endpoint needs by
 * `asOperator(user)`, `asAssistant(user)` and `skillsOf(user)`.
 */
export { approve, sendBack } from './application'
export { certificationsOf } from './certificates'
export { judgePhoto, pictureOf, recentPhotos } from './faces'
export {
  administers,
  administratorsOf,
  ageOf,
  detailOf,
  details,
  identify,
  idCardShown,
  isRealName,
  personFor,
  providers,
} from './record'
export { asAssistant, asOperator, engineersOf, skillsOf } from './shapes'
export { BRAND, COLLEAGUES, CUSTOMERS, staff, STAFF } from './staff'
export { addTemporary, leads } from './temporary'

export { mayEnterCommunity } from './agreement'
export { useBrowsing } from './browsing'
export { engineerIdOf, setFollow } from './follow'
export { addPoints, earn } from './points'

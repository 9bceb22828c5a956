export { withdrawConsent } from './consent'

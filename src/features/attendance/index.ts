export { navigateToexit, refreshLocation, signOutAt, type OrderCodes } from './leaving'

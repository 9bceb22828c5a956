export { keepSocket, type Socket } from './keep'
export { DISCONNECTED, line, type LineFailure } from './line'

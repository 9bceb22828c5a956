export { keepSocket, type Socket } from './keep'
export { DISCONNECTED, socket, type SocketFailure } from './socket'

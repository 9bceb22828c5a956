import { endpoint } from './endpoint'
import { SERVER_URL } from './env'

/** Display data of the yearly service memory */
export const getPermission = endpoint('GET', SERVER_URL + '/thirdparty/serviceMemory/display', 'any')
/** Share data of the service memory */
export const getShare = endpoint<unknown, object>(
  'GET',
  SERVER_URL + '/thirdparty/serviceMemory/share',
  'any',
)

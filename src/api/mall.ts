import { endpoint } from './endpoint'
import { H5_FYSHOP_URL, MOBILE_URL } from './env'

/** The address under which a user enters the mall */
export const getShopUrl = endpoint<string, { telephone: string }>(
  'GET',
  H5_FYSHOP_URL + '/wxDev/sso/qxshop',
  'code',
)
/** Log a jump to the outside mall */
export const fyshopStatic = endpoint<unknown, { name: string; phone: string; userAccount: string }>(
  'POST',
  MOBILE_URL + '/user/app/insertEngineerSkipLog',
  'any',
)

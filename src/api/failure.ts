import { umupload } from '@/platform/analytics'
import { device } from '@/platform/device'
import { storage } from '@/platform/storage'
import { WEB_SERVER_URL } from './env'
import { sayableFields, withoutNumbers } from './sayable'

/** The error of a call without a usable answer. The user has read its message already, unless the call was `quiet`. */
export class CallFailure extends Error {
  constructor(
    readonly errMsg: string,
    /** The server's answer, or the network's error. */
    readonly answer?: unknown,
    /** The server has looked at it and said no: the same again would change nothing. */
    readonly refused = false,
  ) {
    super(errMsg)
  }
}

// Suppresses unhandled rejections of this kind: the user has been told, so callers needn't catch them.
globalThis.addEventListener?.('unhandledrejection', (event) => {
  if (event.reason instanceof CallFailure) event.preventDefault()
})

interface Trouble {
  event: 'netFileOfService' | 'neterror'
  address: string
  data: unknown
  message: string
  /** Only where the server answered. */
  status?: unknown
}

/** Reports a failed call to the statistics. */
export function reportTrouble({ event, address, data, message, status }: Trouble): void {
  const msg = withoutNumbers(message)
  const parm = sayableFields(data)
  const url = address.startsWith(WEB_SERVER_URL) ? address.slice(WEB_SERVER_URL.length) : address
  const platform = device.model
  const account = storage.get<{ domainAccount?: string }>('zruserinfo')?.domainAccount ?? ''
  umupload(event, {
    msg: msg.slice(0, 130),
    url,
    parm: JSON.stringify(parm).slice(0, 130),
    ...(event === 'netFileOfService' && { status: status ?? '' }),
    platform,
    account,
    analysis: JSON.stringify({ msg, url, parm, version: device.appVersion, platform, account }),
  })
}

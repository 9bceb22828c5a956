import { desk } from '../desk'

const REFUSE = '不同意'

/**
 * The two buttons of a question for the user's consent. On Android the one that agrees is on the left, on an iPhone on
 * the right: whoever answers several such questions finds it in one place. `main` is its side.
 */
export const consentButtons = (agree = '同意') =>
  desk.system === 'android'
    ? ({ left: agree, right: REFUSE, main: 'left' } as const)
    : ({ left: REFUSE, right: agree, main: 'right' } as const)

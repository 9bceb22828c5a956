import { storage } from '../storage'

declare module '../storage' {
  interface StoredValues {
    privacyPrompt: boolean
  }
}

/**
 * Whether the user has answered the consent to the privacy policy. An Android phone asks for it before the app
 * starts; a browser doesn't, so the app's first page asks, and stores the answer here.
 */
export const privacyAnswered = (): boolean => storage.get('privacyPrompt') !== undefined
export const privacyAccepted = (): boolean => storage.get('privacyPrompt') === true
export const answerPrivacy = (accepted: boolean): void => storage.set('privacyPrompt', accepted)

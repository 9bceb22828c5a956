import { storage } from '../storage'

declare module '../storage' {
  interface StoredValues {
    privacyPrompt: boolean
  }
}

/**
 * An Android phone asks for consent to the privacy policy before anything else. A browser has no such prompt,
 * so the app's first page shows the question and leaves the answer here.
 */
export const privacyAnswered = (): boolean => storage.get('privacyPrompt') !== undefined
export const privacyAccepted = (): boolean => storage.get('privacyPrompt') === true
export const answerPrivacy = (accepted: boolean): void => storage.set('privacyPrompt', accepted)

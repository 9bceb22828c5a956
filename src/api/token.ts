import { secrets } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StoredValues {
    wtp_token: string
  }
}

/** The login token (access token), which every request carries; "" when nobody is logged in. */
export const getToken = (): string => secrets.get('wtp_token') ?? ''
export const setToken = (token: string): void => secrets.set('wtp_token', token)

/** For a desk: logs in as somebody at once. */
export const logInAs = async (phone: string, code: string): Promise<void> =>
  (await import('./logInAs')).logInAs(phone, code)

let started = false

/** Starts analytics once the user has agreed to the terms. Events before that are dropped. */
export function startAnalytics(): void {
  started = true
}

/** Stops analytics when the user withdraws his consent. */
export function stopAnalytics(): void {
  started = false
}

/**
 * Sends an event to the analytics service, in production only. Its address is a setting of the build; without one
 * nothing is sent.
 */
export function umupload(event: string, data: Record<string, unknown> = {}): void {
  if (import.meta.env?.VITE_ENV_NAME !== 'online') return console.warn('测试环境不再统计错误信息')
  const address = import.meta.env.VITE_ANALYTICS_ADDRESS
  try {
    if (started && address) navigator.sendBeacon(address, JSON.stringify({ event, data }))
  } catch (error) {
    console.warn('上报异常，异常原因======', error)
  }
}

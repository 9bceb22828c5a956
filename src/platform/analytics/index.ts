let started = false

/** To be called once the user has agreed to the terms; what comes before is dropped. */
export function startAnalytics(): void {
  started = true
}

/** The user has taken his consent back. */
export function stopAnalytics(): void {
  started = false
}

/** Counts an event, in production only. The service's address is a setting of the build; without one nothing is sent. */
export function umupload(event: string, data: Record<string, unknown> = {}): void {
  if (import.meta.env?.VITE_ENV_NAME !== 'online') return console.warn('测试环境不再统计错误信息')
  const address = import.meta.env.VITE_ANALYTICS_ADDRESS
  try {
    if (started && address) navigator.sendBeacon(address, JSON.stringify({ event, data }))
  } catch (error) {
    console.warn('上报异常，异常原因======', error)
  }
}

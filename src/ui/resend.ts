/** The seconds until another code can be requested; 0 when it can be now. */
export function secondsToResend(sentAt: number, now: number): number {
  const seconds = 59 - Math.floor((now - sentAt) / 1000)
  // A clock that was set back in the meantime must not lock the button for hours.
  return seconds > 1 && seconds <= 59 ? seconds : 0
}

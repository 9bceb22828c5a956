/** The error by which a handler refuses a call, with the message that the user reads. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code?: string | number,
    readonly data?: unknown,
  ) {
    super(message)
  }
}

export function refuse(message: string, code?: string | number, data?: unknown): never {
  throw new Refusal(message, code, data)
}

/** An encrypted secret. The key is kept by the browser and can't be exported. */
export interface Sealed {
  iv: Uint8Array<ArrayBuffer>
  data: ArrayBuffer
}

export const newKey = (): Promise<CryptoKey> =>
  crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])

export async function seal(key: CryptoKey, value: unknown): Promise<Sealed> {
  // AES-GCM must not get the same IV twice under one key, so each call draws a new one. It travels
  // with the data because unseal needs it.
  const iv = crypto.getRandomValues(new Uint8Array(12))
  const text = new TextEncoder().encode(JSON.stringify(value))
  return { iv, data: await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, text) }
}

export async function unseal(key: CryptoKey, { iv, data }: Sealed): Promise<unknown> {
  // Rejects when the key or the IV is another one, or the data has been altered.
  const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, data)
  return JSON.parse(new TextDecoder().decode(text))
}

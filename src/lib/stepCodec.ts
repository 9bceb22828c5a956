/** Encodes a classic step for the server, whose endpoint takes it as one text and decodes it by the same rule. */
export const encodeStep = (step: object): string => btoa(encodeURIComponent(JSON.stringify(step)))

export const decodeStep = (text: string): unknown => JSON.parse(decodeURIComponent(atob(text)))

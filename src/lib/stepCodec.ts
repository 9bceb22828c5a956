/** How classic steps travel to the server: as one text, which its endpoint reads by the same rule. */
export const encodeStep = (step: object): string => btoa(encodeURIComponent(JSON.stringify(step)))

export const decodeStep = (text: string): unknown => JSON.parse(decodeURIComponent(atob(text)))

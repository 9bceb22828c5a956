/** As long as a team's name may be. */
export const MOST = 15

/** A new team is called after its people. */
export const teamName = (people: string[]): string => people.join('、').slice(0, MOST)

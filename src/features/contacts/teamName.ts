/** The maximum length of a team's name. */
export const MOST = 15

/** The name of a new team: the names of its members. */
export const teamName = (people: string[]): string => people.join('、').slice(0, MOST)
